// Says it itself, because the tests of the floors above compile this file too and have nullable annotations off.
#nullable enable
using System;
using System.Collections.Generic;
using System.IO;
using System.Reflection;
using Engine.Assets;
using Engine.Device;
using Engine.Numbers;
using Engine.Objects;
using Xunit.Sdk;
using Xunit.v3;

[assembly: Parallelization(Mode = ParallelMode.None)]

namespace Engine.Tests;

/// <summary>Starts the engine without a window, on a fixed clock, with an empty scene and folders of its own.</summary>
public abstract class EngineTest : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("engine-test-").FullName;

    /// <summary>The assemblies are those of the floors above the engine, lowest first.</summary>
    protected EngineTest(params Assembly[] assemblies)
    {
        ContentRoot = Directory.CreateDirectory(Path.Combine(_folder, "content")).FullName;
        EngineLog.Written += Remember;
        // What passes once passes always.
        SharedRandom.Fix();
        App.Start(new AppOptions
        {
            ContentRoot = ContentRoot,
            UserFolder = Directory.CreateDirectory(Path.Combine(_folder, "user")).FullName,
            HasWindow = false,
            Assemblies = [.. assemblies, GetType().Assembly],
        });
        Scenes.Active = Scenes.CreateEmpty("Test");
    }

    protected string ContentRoot { get; }

    /// <summary>Errors, warnings and exceptions since the start.</summary>
    protected List<string> Complaints { get; } = [];

    /// <summary>Adds a file to the content, and forgets all loaded assets.</summary>
    protected void Write(string name, string text)
    {
        var path = Path.Combine(ContentRoot, name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
        Resources.Reset();
    }

    protected static void Frames(int count, float seconds = 1 / 60f)
    {
        for (var i = 0; i < count; i++)
        {
            App.RunFrame(seconds);
        }
    }

    protected static T Make<T>(string name = "Thing", Transform? parent = null) where T : SceneComponent
        => new SceneObject(name, parent).AddComponent<T>();

    public virtual void Dispose()
    {
        // A test that fails leaves its full disk behind.
        UserFiles.BeforeStep = null;
        App.End();
        EngineLog.Written -= Remember;
        Directory.Delete(_folder, recursive: true);
        GC.SuppressFinalize(this);
    }

    private void Remember(LogType type, string text, string? trace)
    {
        if (type != LogType.Log)
        {
            lock (Complaints)
            {
                Complaints.Add(text);
            }
        }
    }
}
