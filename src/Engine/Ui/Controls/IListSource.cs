namespace Engine.Ui.Controls;

/// <summary>What a <see cref="RecyclingList"/> asks for.</summary>
public interface IListSource
{
    int CellCount { get; }

    /// <summary>Canvas units along the list. Asked for all entries when the list is loaded, so it must be quick.</summary>
    float GetCellSize(int index);

    /// <summary>Takes a cell with <see cref="RecyclingList.TakeCell{T}"/> and fills it.</summary>
    ListCell GetCell(RecyclingList list, int index);
}
