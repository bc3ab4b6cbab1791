using Engine.Localization;
using Engine.Objects;
using Tesk.Core.GlobalManager;
using Tesk.Saving;
using Tesk.View.Windows;

namespace Entities.Global;

/// <summary>Tells the player when a save was repaired, lost or can't be written: each once.</summary>
public sealed class SaveProblemNotice : Component
{
    private readonly HashSet<SaveProblemKind> _told = [];

    protected override void OnStart()
    {
        SaveProblems.Reported.AddListener(Tell);
        foreach (var problem in SaveProblems.SoFar.ToArray())
            Tell(problem);
    }

    protected override void OnDispose() => SaveProblems.Reported.RemoveListener(Tell);

    private void Tell(SaveProblem problem)
    {
        if (_told.Add(problem.Kind))
            AGame.Service<WindowManager>()?.OpenErrorWindow(new LocalizedString("Common", "Save" + problem.Kind).GetText());
    }
}
