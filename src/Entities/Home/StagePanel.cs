using Engine.Objects;
using Engine.Text;
using Engine.Ui.Controls;
using Entities.View;
using Entities.WorldProgress;
using Entities.WorldProgress.Stars;
using Tesk.Core.ExtensionMethods;
using Tesk.Core.GlobalManager;
using Tesk.Localization;
using Tesk.View;

namespace Entities.Home;

/// <summary>The chosen stage: its number, its name, the best result and its chests.</summary>
public sealed class StagePanel : AViewBehaviour
{
    public Label _Title = null!;
    public Label _Name = null!;
    public Label _Best = null!;
    public StarChestDisplay[] _Chests = [];
    public Button _Back = null!;
    public Button _Next = null!;

    private readonly LocalizedTextField _number = new("Home", "Stage");
    private readonly LocalizedTextField _bestHull = new("Home", "BestHull");
    private WorldManager? _world;

    protected override void OnShow()
    {
        _world = AGame.Service<WorldManager>();
        if (_world is null)
            return;

        _world.CurrentStageChangedSignal.AddListener(Refresh);
        _Back.Clicked.AddListener(GoBack);
        _Next.Clicked.AddListener(GoOn);
        Refresh();
    }

    protected override void OnHide()
    {
        _world.OrNull()?.CurrentStageChangedSignal.RemoveListener(Refresh);
        _Back.Clicked.RemoveListener(GoBack);
        _Next.Clicked.RemoveListener(GoOn);
    }

    private void GoBack() => Go(-1);

    private void GoOn() => Go(1);

    private void Go(int way) => _world!.SetCurrentStage(_world.GetOrCreateStageInstance(_world.SaveData.CurrentStageIndex + way));

    private void Refresh()
    {
        var stage = _world!.GetCurrentStage().StageInstance;
        _number.SetVariable("number", stage.StageNumber);
        _Title.Text = _number.ToString();
        _Name.Show($"Home/{stage.Definition.UniqueID}");
        _bestHull.SetVariable("share", (int)(stage.BestHealth * 100));
        _Best.Text = stage.BestHealth > 0 ? _bestHull.ToString() : "";
        _Back.Object.SetActive(stage.StageIndex > 0);
        _Next.Object.SetActive(stage.StageIndex <= _world.HighestStageIndexCompleted);
        for (int i = 0; i < _Chests.Length; i++)
            _Chests[i].Initialize(stage, i);
    }
}
