using System;
using System.Diagnostics;
using System.Linq;
using System.Threading;
using Engine.Tests;
using Roded.Initialization;
using Roded.Saving;
using Roded.Types;
using Roded.UserData;

namespace Roded.Tests;

/// <summary>The engine runs and the framework's start hooks have been called.</summary>
public abstract class RodedTest() : EngineTest(typeof(TypeSafeEnum).Assembly)
{
    public override void Dispose()
    {
        // They stay loaded otherwise, and the next test has its own.
        DestroyNow(FrameworkSettings.Instance);
        base.Dispose();
    }

    /// <summary>Frames until it is so, each with a pause in milliseconds that keeps the game's clock from running ahead of a server.</summary>
    protected void Until(Func<bool> isSo, int pause = 1, float frame = 1 / 60f)
    {
        for (var watch = Stopwatch.StartNew(); !isSo(); Thread.Sleep(pause))
        {
            if (watch.Elapsed.TotalMinutes > 2)
            {
                Assert.Fail("It never came to that. The log complained of:\n" + string.Join('\n', Complaints));
            }
            Frames(1, frame);
        }
    }

    /// <summary>There is a server for it, and a grown-up has agreed.</summary>
    protected static void Allow(SharedData what, string server = "https://houndsquad.example/")
    {
        SaveManager.PrewarmInstance();
        Sharing.SetServer(what, server);
        Sharing.Agree(what);
    }

    /// <summary>Gives the framework's modules their settings: assets, by their resource paths.</summary>
    protected void WriteFrameworkSettings(params string[] paths)
    {
        // An earlier test's may have been asked for while it ended.
        DestroyNow(FrameworkSettings.Instance);
        Write("Initialization/FrameworkSettings.asset.json",
            $$"""{ "type": "FrameworkSettings", "_settings": [{{string.Join(", ", paths.Select(static path => $"\"{path}\""))}}] }""");
    }
}
