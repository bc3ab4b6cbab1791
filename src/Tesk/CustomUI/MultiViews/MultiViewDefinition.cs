using Tesk.DataStructures.DataAssetIDs;

namespace Tesk.CustomUI.MultiViews;

/// <summary>One state of a panel, such as an open tab.</summary>
public sealed class MultiViewStateID : DataAssetID;

/// <summary>The states that a panel knows.</summary>
public sealed class MultiViewDefinition : DataAssetIDCollection<MultiViewStateID>;
