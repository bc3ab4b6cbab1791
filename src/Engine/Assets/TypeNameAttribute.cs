namespace Engine.Assets;

/// <summary>A stable short name of a class, which data may use besides the class's own.</summary>
public abstract class TypeNameAttribute(string typeName) : Attribute
{
    public string TypeName => typeName;
}
