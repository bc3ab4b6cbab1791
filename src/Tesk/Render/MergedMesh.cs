using Engine.Drawing;
using Tesk.Render.MeshMerge;

namespace Tesk.Render;

/// <summary>Merges what stands below an object, or a set of meshes, in one go.</summary>
public sealed class MergedMesh : MeshMerger
{
    public MeshRenderer[] Filters = [];

    public MergedMesh() => AutoApply = false;

    public void MergeMeshFilters() => Merge(Filters, OnMergeAction.None);

    public void MergeChildren(OnMergeAction onMergeAction = OnMergeAction.None) =>
        Merge(Object.FindAllBelow<MeshRenderer>(), onMergeAction);

    /// <summary>Takes the merged meshes away; the sources stay as merging has left them.</summary>
    public void Clear()
    {
        DropAll();
        Filters = [];
    }

    private void Merge(IEnumerable<MeshRenderer> sources, OnMergeAction onMergeAction)
    {
        foreach (var source in sources)
            EnqueueFilter(source);

        Apply(onMergeAction);
    }
}
