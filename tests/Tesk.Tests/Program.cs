using Tesk.Tests.Saving;

namespace Tesk.Tests;

internal static class Program
{
    /// <param name="arguments">The folder to save in.</param>
    private static void Main(string[] arguments) => EndlessSaver.Run(arguments[0]);
}
