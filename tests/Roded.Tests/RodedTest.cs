using System.Linq;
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
