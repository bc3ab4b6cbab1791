using Newtonsoft.Json;
using Tesk.DataStructures;

namespace Tesk.Saving;

/// <summary>A saved yes or no, such as whether the player has rated the game.</summary>
public sealed class PersistentBoolVariable : APersistentStructVariable<bool>;

/// <summary>A saved whole number, such as how many games were played; it can stand wherever a number is asked for.</summary>
public sealed class PersistentIntVariable : APersistentStructVariable<int>
{
    public static implicit operator int(PersistentIntVariable variable) => variable.GetValue();

    public static implicit operator float(PersistentIntVariable variable) => variable.GetValue();

    /// <summary>Changes the variable itself.</summary>
    public static PersistentIntVariable operator ++(PersistentIntVariable variable)
    {
        variable.SetValue(unchecked(variable.GetValue() + 1));
        return variable;
    }

    public static PersistentIntVariable operator --(PersistentIntVariable variable)
    {
        variable.SetValue(unchecked(variable.GetValue() - 1));
        return variable;
    }
}

/// <summary>A saved whole number that may be too large for an int, such as a moment in seconds.</summary>
public sealed class PersistentLongVariable : APersistentStructVariable<long>
{
    public static implicit operator long(PersistentLongVariable variable) => variable.GetValue();

    /// <summary>Changes the variable itself.</summary>
    public static PersistentLongVariable operator ++(PersistentLongVariable variable)
    {
        variable.SetValue(unchecked(variable.GetValue() + 1));
        return variable;
    }

    public static PersistentLongVariable operator --(PersistentLongVariable variable)
    {
        variable.SetValue(unchecked(variable.GetValue() - 1));
        return variable;
    }
}

/// <summary>A saved number with decimals, such as the volume of the music.</summary>
public sealed class PersistentFloatVariable : APersistentStructVariable<float>
{
    public static implicit operator float(PersistentFloatVariable variable) => variable.GetValue();
}

/// <summary>A saved number that needs more digits than a float has.</summary>
public sealed class PersistentDoubleVariable : APersistentStructVariable<double>
{
    public static implicit operator double(PersistentDoubleVariable variable) => variable.GetValue();
}

/// <summary>To the second and in universal time. Without a value it is the start of 1970.</summary>
public sealed class PersistentDateTimeVariable() : APersistentStructVariable<DateTime>(DateTime.UnixEpoch)
{
    protected override string ToText(DateTime value) => value.ToStoredText();

    protected override DateTime FromText(string text) => DateTimeExtensions.FromStoredText(text);
}

/// <summary>A saved text, such as the log of purchases; without an authored default it begins empty.</summary>
public sealed class PersistentStringVariable() : APersistentStructVariable<string>("")
{
    public static implicit operator string(PersistentStringVariable variable) => variable.GetValue();

    protected override string FromText(string text) => JsonConvert.DeserializeObject<string>(text) ?? "";
}
