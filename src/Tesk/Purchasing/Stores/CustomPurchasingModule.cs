using Engine.Assets;

namespace Tesk.Purchasing.Stores;

/// <summary>All stores that this build can sell through, by name.</summary>
public sealed class StoreBinder
{
    private readonly Dictionary<string, IStore> _stores = [];

    /// <summary>A later store of the same name takes the earlier one's place.</summary>
    public void RegisterStore(string name, IStore store) => _stores[name] = store;

    public IStore? Find(string name) => _stores.GetValueOrDefault(name);
}

/// <summary>Brings a store of its own.</summary>
public abstract class ACustomPurchasingSubModule : DataAsset
{
    public abstract void Configure(StoreBinder binder);
}

/// <summary>The stores besides the usual one.</summary>
public sealed class CustomPurchasingModule
{
    public List<ACustomPurchasingSubModule?> _PurchasingSubModules = [];

    public void Configure(StoreBinder binder)
    {
        foreach (var module in _PurchasingSubModules)
            module?.Configure(binder);
    }
}
