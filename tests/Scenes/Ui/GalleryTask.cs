using Engine.Objects;
using Engine.Ui;
using Entities.View;
using Tesk.Unlockables.Requirements;

namespace Scenes.Ui;

/// <summary>A task that counts from now on. Its bar and its text follow the runs that are won.</summary>
internal sealed class GalleryTask : ALegacyIntRequirement
{
    private int _wonRuns = 12;

    protected override int SourceValue => _wonRuns;

    public static GalleryTask AddTo(SceneObject box)
    {
        var task = new GalleryTask { _ActivationVal = 5 };
        task.LoadCurrentValueAsStartValue();
        var bar = GalleryBars.AddBar(box, "bar.full", FillDirection.Right);
        var text = Kit.Value(box, "", 17);
        task.StateChangedSignal.AddListener(Show);
        Show();
        return task;

        void Show()
        {
            task.Evaluate(out _, out float progress);
            bar.Progress = progress;
            text.Text = $"{task.GetCurrentDisplayValue()} / {task.GetActivationDisplayValue()}";
        }
    }

    public void WinRun()
    {
        _wonRuns++;
        DispatchStateChanged();
    }

    public override void RegisterListeners()
    {
    }

    public override void UnregisterListeners()
    {
    }
}
