using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Tweening;
using Engine.Ui;
using Entities.Artwork;

namespace Entities.Economy;

/// <summary>A live picture of a chest, whose lid opens. It stands on a raw image.</summary>
public sealed class ChestView : Component
{
    private const int LAYER = 7;
    private const int PIXELS = 512;
    private const float OPEN_SECONDS = .35f;
    private const float OPEN_DEGREES = 62;

    public required RawImage _Picture;
    public ChestLook _Look;

    private SceneObject? _stage;
    private Transform? _lid;
    private RenderTexture? _texture;

    public bool IsOpen { get; private set; }

    public void Open()
    {
        if (IsOpen || _lid is not { } lid)
            return;

        IsOpen = true;
        float pitch = 0;
        Tweens.To(() => pitch, Turn, OPEN_DEGREES, OPEN_SECONDS).SetEase(Ease.OutBack).SetUnscaled().SetTarget(this);

        void Turn(float degrees)
        {
            pitch = degrees;
            lid.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, degrees * MathF.PI / 180);
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _texture = RenderTexture.Take(PIXELS, PIXELS);
        _Picture.Source = _texture;

        _stage = new SceneObject("Chest stage");
        var chest = new SceneObject("Chest", _stage) { Layer = LAYER };
        chest.Add(new MeshRenderer(Models.Chest(_Look)));
        var lid = new SceneObject("Lid", chest) { Layer = LAYER };
        lid.Add(new MeshRenderer(Models.ChestLid(_Look)));
        _lid = lid.Transform;
        _lid.LocalPosition = Models.ChestHinge;
        AddCamera(_stage);
        Object.Scene!.Add(_stage);
    }

    protected override void OnDispose()
    {
        Tweens.Kill(this);
        _Picture.Source = null;
        _stage?.Destroy();
        _texture?.Release();
        base.OnDispose();
    }

    private void AddCamera(SceneObject stage)
    {
        var middle = new Vector3(0, .75f, 0);
        var eye = new SceneObject("Camera", stage);
        eye.Transform.LocalRotation = Quaternion.CreateFromYawPitchRoll(
            float.DegreesToRadians(-24), float.DegreesToRadians(26), 0);
        eye.Transform.LocalPosition = middle - eye.Transform.Forward * 15;
        eye.Add(new Camera
        {
            FieldOfView = 10,
            Background = Color.Clear,
            Layers = 1 << LAYER,
            Target = _texture,
            Sunlight = new Sunlight(new Vector3(-.55f, .8f, -.5f), middle, 4.5f),
        });
    }
}
