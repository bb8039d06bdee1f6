using System;
using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Play;

/// <summary>Runs a test alone in a new process, as one must that measures all of its process: others keep things and take time meanwhile.</summary>
public static class OwnProcess
{
    private const string Mark = "HOUND_SQUAD_TEST_ALONE";

    /// <summary>Fails as the test does.</summary>
    public static void Run(Type tests, Action test, [CallerMemberName] string name = "")
    {
        if (Environment.GetEnvironmentVariable(Mark) == name)
        {
            test();
            return;
        }
        var start = new ProcessStartInfo("dotnet", [tests.Assembly.Location, "-method", $"{tests.FullName}.{name}", "-nologo", "-noColor"]) { RedirectStandardOutput = true };
        start.Environment[Mark] = name;
        using var process = Process.Start(start)!;
        var said = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        Assert.True(process.ExitCode == 0 && said.Contains("Total: 1,", StringComparison.Ordinal), said);
    }
}
