using System.IO;
using BenchmarkDotNet.Attributes;
using Engine;
using Play;
using ZARQ.Characters;
using ZARQ.Services;

namespace Benchmarks;

/// <summary>Measures the running engine, which has a folder of its own for content and saves.</summary>
public abstract class EngineBenchmark
{
    protected string Folder { get; } = Directory.CreateTempSubdirectory("benchmark-").FullName;

    /// <summary>Starts the town without a picture, until the pup can go.</summary>
    protected void StartTown(string? content = null)
    {
        App.Start(new AppOptions
        {
            ContentRoot = content ?? ProjectContent.Folder,
            UserFolder = Path.Combine(Folder, "User"),
            HasWindow = false,
            HasFixedClock = true,
            Assemblies = ZARQ.GameAssemblies.All,
            Scenes = ["Initialization"],
            StartScene = "Town",
        });
        while (Locator.Get<CharacterService>()?.CurrentCharacter?.CurrentStateID != eCharacterStateID.IDLE)
        {
            App.RunFrame(1 / 60f);
        }
    }

    [GlobalCleanup]
    public void End()
    {
        App.End();
        Directory.Delete(Folder, recursive: true);
    }
}
