using Engine.Objects;
using Tesk.Core.GlobalManager;
using Tesk.View.Windows;

namespace Tesk.Tests.View.Windows;

/// <summary>A game with nothing but the window service, and windows made in code.</summary>
internal sealed class WindowGame : IDisposable
{
    public WindowGame(params WindowDefinition[] definitions)
    {
        var provider = new WindowDefinitionsProvider();
        provider._Definitions.AddRange(definitions);
        Game = new TeskGame(provider);
        var root = new SceneObject("Windows");
        Manager = root.Add(new WindowManager
        {
            _TopUI = new SceneObject("Top", root, isRectangle: true).Rectangle,
            _MainUI = new SceneObject("Main", root, isRectangle: true).Rectangle,
            _BottomUI = new SceneObject("Bottom", root, isRectangle: true).Rectangle,
        });
        Game.Loop.Scenes.Active.Add(root);
        Manager.WindowEventSignal.AddListener((type, detail) => Events.Add(detail is null ? $"{type}" : $"{type} {detail.WindowDefinition!.ID}"));
        Game.Run(() => Manager.Load(_ => { }));
    }

    public TeskGame Game { get; }

    public WindowManager Manager { get; }

    public List<string> Events { get; } = [];

    public static WindowDefinition Define<T>(string id, WindowPreloadSetting preload = WindowPreloadSetting.LoadAndDestroy, Func<T>? build = null)
        where T : BaseWindowController, new() => new()
    {
        _ID = id,
        _PreloadSetting = preload,
        _TemplateReference = new Template<T>(id, () => new SceneObject(id, isRectangle: true).Add(build?.Invoke() ?? new T())),
    };

    public WindowDetail Open(WindowDefinition definition, object? context = null)
    {
        var detail = Manager.OpenWindowOnRoot(definition, context);
        Game.StepUntil(() => detail.State == WindowState.Opened, 5);
        return detail;
    }

    public void Dispose() => Game.Dispose();
}
