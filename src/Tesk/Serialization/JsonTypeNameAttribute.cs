using Engine.Assets;

namespace Tesk.Serialization;

/// <summary>The short, stable name under which saves and remote data know a class.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct, Inherited = false)]
public sealed class JsonTypeNameAttribute(string typeName) : TypeNameAttribute(typeName);

/// <summary>A name that a class had before; it is still read.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct, Inherited = false)]
public sealed class FormerJsonTypeNameAttribute(string typeName) : TypeNameAttribute(typeName);
