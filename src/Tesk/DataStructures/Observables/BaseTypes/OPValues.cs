namespace Tesk.DataStructures.Observables.BaseTypes;

/// <summary>An observable front of a yes or no that lives elsewhere.</summary>
public sealed class OPBool(Getter<bool> getter, Setter<bool> setter) : ObservableProperty<bool>(getter, setter);

/// <summary>An observable front of a whole number that lives elsewhere.</summary>
public sealed class OPInt(Getter<int> getter, Setter<int> setter) : OPNumber<OPInt, int>(getter, setter)
{
    public static OPInt operator ++(OPInt observable) => observable + 1;

    public static OPInt operator --(OPInt observable) => observable - 1;
}

/// <summary>An observable front of a whole number that lives elsewhere and may be too large for an int.</summary>
public sealed class OPLong(Getter<long> getter, Setter<long> setter) : OPNumber<OPLong, long>(getter, setter)
{
    public static OPLong operator ++(OPLong observable) => observable + 1;

    public static OPLong operator --(OPLong observable) => observable - 1;
}

/// <summary>An observable front of a number with decimals that lives elsewhere.</summary>
public sealed class OPFloat(Getter<float> getter, Setter<float> setter) : OPNumber<OPFloat, float>(getter, setter)
{
    public static OPFloat operator ++(OPFloat observable) => observable + 1;

    public static OPFloat operator --(OPFloat observable) => observable - 1;
}

/// <summary>An observable front of a number with many decimals that lives elsewhere.</summary>
public sealed class OPDouble(Getter<double> getter, Setter<double> setter) : OPNumber<OPDouble, double>(getter, setter)
{
    public static OPDouble operator ++(OPDouble observable) => observable + 1;

    public static OPDouble operator --(OPDouble observable) => observable - 1;
}
