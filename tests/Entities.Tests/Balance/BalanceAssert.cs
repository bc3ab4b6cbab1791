namespace Entities.Tests.Balance;

/// <summary>
/// For the tests in this folder. They are about the numbers in the content folder, so a change of the balance may fail them. Other
/// tests don't depend on these numbers.
/// </summary>
internal static class BalanceAssert
{
    private const string ADVICE =
        "This test is about the balance. If you have changed numbers and want this effect, change what the test expects. Otherwise, change the numbers.";

    /// <param name="finding">What players would notice.</param>
    public static void True(bool isBalanced, string finding) => Assert.True(isBalanced, $"{finding}\n{ADVICE}");
}
