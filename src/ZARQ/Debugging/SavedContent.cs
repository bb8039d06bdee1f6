using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.IO;
using System.Linq;
using System.Threading.Tasks;
using Engine;
using Engine.Assets;
using Engine.Frame;
using ZARQ.Services;

namespace ZARQ.Debugging;

/// <summary>Reloads an area of the running game after one of its files has been saved. A changed sculpt is built first.</summary>
internal static class SavedContent
{
    private const string SculptEnding = ".sculpt.json";

    // Changes in these folders need no reload.
    private static readonly string[] s_ignored = ["Recipes/", "Configs/LocationDatas/"];

    [StartHook(StartMoment.AfterFirstScene)]
    private static void Begin() => ContentWatch.Saved += OnSaved;

    private static void OnSaved(IReadOnlyCollection<string> files)
    {
        if (files.Any(static file => file.EndsWith(SculptEnding, StringComparison.Ordinal)))
        {
            MakeModels();
        }
        var seen = files.Where(static file => !file.EndsWith(SculptEnding, StringComparison.Ordinal) && !Array.Exists(s_ignored, folder => file.StartsWith(folder, StringComparison.Ordinal))).ToArray();
        if (seen.Length == 0 || Locator.Get<SandboxAreaService>() is not { } areas)
        {
            return;
        }
        var own = areas.AreaBoundsList.ToLookup(static area => AssetKeys.PathOf(area.SceneKey) + "/", static area => area.LocationID);
        foreach (var file in seen)
        {
            var area = own.FirstOrDefault(area => file.StartsWith(area.Key, StringComparison.Ordinal));
            // Without a known area all loaded areas are reloaded, as any of them may use the file.
            foreach (var location in area ?? own.SelectMany(static all => all))
            {
                areas.LoadAnew(location);
            }
        }
    }

    // The built models are files too; their change reloads the areas that use them.
    private static void MakeModels()
    {
        var tool = Path.Combine(App.Options.ContentRoot, "..", "tools", "content");
        if (!File.Exists(tool))
        {
            return;
        }
        var making = Task.Run(() =>
        {
            using var program = Process.Start(new ProcessStartInfo(tool, ["build", "--models"]) { RedirectStandardOutput = true, RedirectStandardError = true })!;
            var errors = program.StandardError.ReadToEndAsync();
            var answer = program.StandardOutput.ReadToEnd() + errors.Result;
            program.WaitForExit();
            if (program.ExitCode != 0)
            {
                EngineLog.Warning(answer.Trim());
            }
        });
        if (App.Options.HasFixedClock)
        {
            // Waits without letting the time of the game pass.
            making.Wait();
        }
    }
}
