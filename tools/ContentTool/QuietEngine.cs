using System;
using System.IO;
using Engine;

namespace ContentTool;

/// <summary>Runs the engine for commands that make content of objects: without a window, a log or saves.</summary>
internal static class QuietEngine
{
    public static void Run(string content, Action work)
    {
        var user = Directory.CreateTempSubdirectory("hound-squad-content-");
        var console = Console.Out;
        Console.SetOut(TextWriter.Null);
        try
        {
            App.Start(new AppOptions
            {
                ContentRoot = content,
                UserFolder = user.FullName,
                Assemblies = ZARQ.GameAssemblies.All,
                HasWindow = false,
                HasFixedClock = true,
            });
            work();
        }
        finally
        {
            App.End();
            Console.SetOut(console);
            user.Delete(recursive: true);
        }
    }
}
