using System.Numerics;
using Engine.Assets;
using Engine.Localization;
using Engine.Objects;
using Engine.Ui;
using Engine.Ui.Layout;
using Entities.View;
using Tesk.CurrencySystem.Definitions;
using Tesk.CustomUI;
using Tesk.CustomUI.AtomicUI;
using Tesk.CustomUI.DynamicObjectList;
using Tesk.CustomUI.MultiViews;
using Tesk.CustomUI.MultiViews.Components;

namespace Scenes.Ui;

/// <summary>A panel with two states: a list of what the player owns, and a grid of icons.</summary>
internal static class GalleryPanel
{
    private static readonly Template<ParentAtomicDisplay> Row = new("Gallery/Currency", () =>
    {
        var row = new SceneObject("Currency", isRectangle: true);
        Kit.Well(row);
        row.Add(new LayoutElement { MinHeight = 52 });
        var name = Kit.Value(row, "", 18, ChildAlignment.MiddleLeft);
        name.Rectangle.Fill(12, 0, 300, 0);
        var description = Kit.Text(row, "", 14, ChildAlignment.MiddleLeft);
        description.Shrinks = true;
        description.Rectangle.Fill(184, 2, 10, 2);
        return row.Add(new ParentAtomicDisplay
        {
            _ChildDisplays =
            [
                Kit.Box(row, "Name").Add(new NameTextAtomicUI { _NameText = name }),
                Kit.Box(row, "Description").Add(new DescriptionTextAtomicUI { _DescriptionText = description }),
            ],
        });
    });

    public static MultiViewMasterController AddTo(SceneObject panel)
    {
        var list = new MultiViewStateID();
        var icons = new MultiViewStateID();
        var master = panel.Add(new MultiViewMasterController { _DefaultState = list });
        AddTab(panel, "Common/No", 16, master, list);
        AddTab(panel, "Common/Ok", 262, master, icons);
        AddCurrencies(AddHalf(panel, master, list, hiddenAt: -60));
        AddIcons(AddHalf(panel, master, icons, hiddenAt: 60));
        return master;
    }

    private static void AddTab(SceneObject panel, string name, float x, MultiViewMasterController master, MultiViewStateID state) =>
        Kit.Button(panel, name).At(x, 14, 230, 50).Object
            .Add(new ChangeMultiViewStateButton { _MasterController = master, _TargetState = state });

    private static SceneObject AddHalf(SceneObject panel, MultiViewMasterController master, MultiViewStateID state, float hiddenAt)
    {
        var half = Kit.Box(panel, "Half");
        half.Rectangle.Fill(16, 16, 16, 76);
        half.Add(new CanvasGroup());
        var data = new AMultiViewTweenComponent.TweenData { _Duration = .3f };
        half.Add(new MultiViewCanvasGroupAlphaComponent
        {
            _MasterController = master, _ViewStates = [state], _ShowTweenData = data, _HideTweenData = data,
        });
        half.Add(new MultiViewAnchoredPositionComponent
        {
            _MasterController = master, _ViewStates = [state], _ShowTweenData = data, _HideTweenData = data,
            _DisabledPosition = new Vector2(hiddenAt, -30), _ActivePosition = new Vector2(0, -30),
        });
        return half;
    }

    private static void AddCurrencies(SceneObject half)
    {
        half.Add<Mask>();
        half.Add(new VerticalLayout { Spacing = 8, FillsWidth = true });
        var rows = new DynamicItemList<ParentAtomicDisplay>(Row, half.Transform);
        var currencies = Assets.All<ABaseCurrencyDefinition>();
        Show(Locales.Selected);
        Locales.Changed.AddListener(Show);

        void Show(Locale locale)
        {
            for (int i = 0; i < currencies.Count; i++)
                rows[i]!.DisplayObject(new Currency(currencies[i]));
        }
    }

    private static void AddIcons(SceneObject half)
    {
        half.Add(new FlexibleGridLayout
        {
            _FitType = FlexibleGridLayout.FitType.FixedRows, _Rows = 3, _ExpandToFitX = true, _ExpandToFitY = true,
            _Spacing = new Vector2(8), Alignment = ChildAlignment.UpperCenter,
        });
        foreach (string icon in new[] { "sword", "shield", "clock", "skull", "energy", "coin", "gem", "star", "lock", "gear", "letter" })
            Kit.Icon(Kit.Well(half).Object, icon, 48);
    }

    private sealed class Currency(ABaseCurrencyDefinition definition) : INameTextSource, IDescriptionTextSource
    {
        public string Name => definition.CurrencyTitleLocalizedString;

        public string Description => definition.CurrencyDescriptionLocalizedString;
    }
}
