namespace Tesk.Core;

/// <summary>Marks what stands in the service registry.</summary>
public interface IService;
