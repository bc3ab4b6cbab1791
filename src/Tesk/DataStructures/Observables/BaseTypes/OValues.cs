using Tesk.Serialization;

namespace Tesk.DataStructures.Observables.BaseTypes;

[JsonTypeName("_OBool")]
public sealed class OBool : Observable<bool>
{
    public OBool()
    {
    }

    public OBool(ValueChanged<bool> onValueChange) : base(onValueChange)
    {
    }

    public OBool(bool value, ValueChanged<bool>? onValueChange = null) : base(value, onValueChange)
    {
    }
}

public sealed class OInt : ONumber<OInt, int>
{
    public OInt()
    {
    }

    public OInt(ValueChanged<int> onValueChange) : base(onValueChange)
    {
    }

    public OInt(int value, ValueChanged<int>? onValueChange = null) : base(value, onValueChange)
    {
    }

    public static OInt operator ++(OInt observable) => observable + 1;

    public static OInt operator --(OInt observable) => observable - 1;
}

public sealed class OLong : ONumber<OLong, long>
{
    public OLong()
    {
    }

    public OLong(ValueChanged<long> onValueChange) : base(onValueChange)
    {
    }

    public OLong(long value, ValueChanged<long>? onValueChange = null) : base(value, onValueChange)
    {
    }

    public static OLong operator ++(OLong observable) => observable + 1;

    public static OLong operator --(OLong observable) => observable - 1;
}

[JsonTypeName("OFloat")]
public sealed class OFloat : ONumber<OFloat, float>
{
    public OFloat()
    {
    }

    public OFloat(ValueChanged<float> onValueChange) : base(onValueChange)
    {
    }

    public OFloat(float value, ValueChanged<float>? onValueChange = null) : base(value, onValueChange)
    {
    }

    public static OFloat operator ++(OFloat observable) => observable + 1;

    public static OFloat operator --(OFloat observable) => observable - 1;
}

[JsonTypeName("ODouble")]
public sealed class ODouble : ONumber<ODouble, double>
{
    public ODouble()
    {
    }

    public ODouble(ValueChanged<double> onValueChange) : base(onValueChange)
    {
    }

    public ODouble(double value, ValueChanged<double>? onValueChange = null) : base(value, onValueChange)
    {
    }

    public static ODouble operator ++(ODouble observable) => observable + 1;

    public static ODouble operator --(ODouble observable) => observable - 1;
}
