using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Text;
using Engine.Ui;
using Entities.Artwork;
using Entities.Audio;
using Entities.Economy;
using Entities.Level.Attributes;
using Entities.Level.Saving;
using Entities.Rewards.Chests;
using Entities.View;
using Tesk.Core.ExtensionMethods;
using Tesk.Localization;

namespace Entities.WorldProgress.Stars;

/// <summary>The chest of one star: locked, ready to be opened, or empty.</summary>
public sealed class StarChestDisplay : Component
{
    private const float WIDTH = 148;
    private const float HEIGHT = 138;

    public GameButton _Button = null!;
    public Tile _Face = null!;
    public SceneObject _Highlight = null!;
    public Image[] _Stars = [];
    public ChestPicture _Chest = null!;
    public Label _Hint = null!;

    private readonly LocalizedTextField _requirement = new("Home", "Hull");
    private StageInstance? _stage;
    private int _star;

    public ChestDefinition ChestDefinition => Entry.ChestDefinition;

    public bool IsUnlocked => _stage!.IsStarRewardUnlocked(_star);

    public bool IsClaimed => _stage!.IsStarRewardClaimed(_star);

    private StarRequirementEntry Entry => _stage!.Definition.StarChestRequirements.Entries[_star];

    public static StarChestDisplay Create(SceneObject panel, float x)
    {
        var root = Kit.Box(panel, "Chest").At(x, 40, WIDTH, HEIGHT);
        var highlight = Kit.Box(root, "Highlight").Add(new Image { Sprite = Art.Sprite("panels/card-highlight"), Kind = ImageKind.Sliced, CatchesPointer = false });
        highlight.Rectangle.Fill(-4);
        var face = Kit.Card(root);
        var stars = Enumerable.Range(0, LevelInstance.MAX_STARS).Select(index => Kit.Icon(root, "star", 20)).ToArray();
        var chest = Kit.Box(root, "Picture").At(34, 20, 80, 74).Add(new ChestPicture());
        var hint = Kit.Text(root, "", 15).At(4, 104, WIDTH - 8, 26);
        var claim = Kit.Button(root, "Home/Open", ButtonColor.Green, ButtonSize.Small).At(20, 102, 108, 30);
        return root.Add(new StarChestDisplay { _Button = claim, _Face = face, _Highlight = highlight.Object, _Stars = stars, _Chest = chest, _Hint = hint });
    }

    public void Initialize(StageInstance stage, int star)
    {
        (_stage, _star) = (stage, star);
        bool exists = star < stage.Definition.StarChestRequirements.Entries.Count;
        Object.SetActive(exists);
        if (exists)
            RefreshState();
    }

    public void RefreshState()
    {
        var state = IsClaimed ? StarChestState.Claimed : IsUnlocked ? StarChestState.Ready : StarChestState.Locked;
        _Highlight.SetActive(state == StarChestState.Ready);
        _Face.Sprite = Art.Sprite(state == StarChestState.Ready ? "panels/card:card.lasers" : "panels/card:card.plain");
        _Button.Object.SetActive(state == StarChestState.Ready);
        _Hint.Object.SetActive(state != StarChestState.Ready);
        _requirement.SetVariable("share", (int)MathF.Round(Entry.HealthFractionRequirement * 100));
        _Hint.Text = state == StarChestState.Claimed ? new LocalizedTextField("Home", "Claimed").ToString()
            : Entry.HealthFractionRequirement > 0 ? _requirement.ToString()
            : new LocalizedTextField("Home", "AnyVictory").ToString();
        _Chest.Show(ChestDefinition.Look, isOpen: state == StarChestState.Claimed);
        for (int i = 0; i < _Stars.Length; i++)
        {
            _Stars[i].Object.SetActive(i <= _star);
            _Stars[i].Sprite = Art.Sprite(state == StarChestState.Locked ? "icons/star-empty" : "icons/star");
            _Stars[i].Object.Rectangle.Place(new Vector2(.5f, 1), new Vector2((i - _star / 2f) * 20, -4), new Vector2(20));
        }
    }

    protected override void OnCreate() => _Button.Clicked.AddListener(OnClicked);

    protected override void OnDispose() => _Button.Clicked.RemoveListener(OnClicked);

    private void OnClicked()
    {
        _stage!.SetStarRewardSeen(_star, true);
        if (_stage.TryClaimStarReward(_star))
            Sfx.Play("SFX_ChestOpen");

        RefreshState();
    }
}
