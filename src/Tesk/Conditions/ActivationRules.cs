namespace Tesk.Conditions;

/// <summary>Which answer a condition waits for, so that each can also ask for the opposite.</summary>
public enum BoolActivationRule
{
    IsTrue = 0,
    IsFalse = 1,
}

/// <summary>How a condition compares the value that it finds with the authored one.</summary>
public enum ComparisonActivationRule
{
    GreaterOrEqualsTo = 0,
    GreaterThan = 1,
    EqualsTo = 2,
    LessOrEqualsTo = 3,
    LessThan = 4,
    NotEqualsTo = 5,
}

/// <summary>Whether all entries of a list have to pass, or one is enough.</summary>
public enum ListConditionMatchType
{
    All = 0,
    Any = 1,
}

/// <summary>Carries a comparison out, or writes it as a sign.</summary>
public static class ComparisonActivationRuleExtension
{
    /// <param name="comparer">Null for the natural order of the type.</param>
    public static bool CompareValues<T>(this ComparisonActivationRule rule, T left, T right, IComparer<T>? comparer = null)
    {
        int order = (comparer ?? Comparer<T>.Default).Compare(left, right);
        return rule switch
        {
            ComparisonActivationRule.GreaterOrEqualsTo => order >= 0,
            ComparisonActivationRule.GreaterThan => order > 0,
            ComparisonActivationRule.EqualsTo => order == 0,
            ComparisonActivationRule.LessOrEqualsTo => order <= 0,
            ComparisonActivationRule.LessThan => order < 0,
            ComparisonActivationRule.NotEqualsTo => order != 0,
            _ => throw new ArgumentOutOfRangeException(nameof(rule), rule, null),
        };
    }

    public static string ToOperatorString(this ComparisonActivationRule rule) => rule switch
    {
        ComparisonActivationRule.GreaterOrEqualsTo => ">=",
        ComparisonActivationRule.GreaterThan => ">",
        ComparisonActivationRule.EqualsTo => "==",
        ComparisonActivationRule.LessOrEqualsTo => "<=",
        ComparisonActivationRule.LessThan => "<",
        ComparisonActivationRule.NotEqualsTo => "!=",
        _ => throw new ArgumentOutOfRangeException(nameof(rule), rule, null),
    };
}
