namespace Tesk.View.Windows;

/// <summary>Marks the controller of a window that is ready, but that nothing opens yet. The controller's summary says who is to.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class AwaitsOpenerAttribute : Attribute;
