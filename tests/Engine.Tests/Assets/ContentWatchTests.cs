/*
 * Changes a file while the app runs with WatchesContent on, and steps frames until the change is
 * announced. A template is then read anew, while a data asset stays the same object.
 */
using System.Collections.Generic;
using System.Diagnostics;
using System.IO;
using System.Threading;
using Engine.Assets;
using Engine.Objects;

namespace Engine.Tests.Assets;

public sealed class ContentWatchTests : EngineTest
{
    [Fact]
    public void What_is_saved_while_the_game_runs_counts_from_then_on()
    {
        Write("Farm/Hen/Hen.template.json", """{ "children": [{ "use": "Egg", "at": [1, 0, 0] }] }""");
        Write("Farm/Hen/Egg.template.json", """{ "name": "White" }""");
        Write("Settings.asset.json", """{ "type": "Landscape" }""");
        // Watching is chosen in the options at start, so the app that the base class started has
        // to end first.
        App.End();
        App.Start(new AppOptions { ContentRoot = ContentRoot, UserFolder = App.Options.UserFolder, Assemblies = App.Options.Assemblies, HasWindow = false, WatchesContent = true });
        var (hen, settings) = (Resources.Load<SceneObject>("Farm/Hen/Hen")!, Resources.Load<DataAsset>("Settings")!);
        Assert.Equal("White", hen.Transform.Children[0].SceneObject.Name);
        List<string> saved = [];
        ContentWatch.Saved += saved.AddRange;
        File.WriteAllText(Path.Combine(ContentRoot, "Farm/Hen/Egg.template.json"), """{ "name": "Brown" }""");
        // The announcement depends on the file system, so this steps frames for up to 20 seconds
        // instead of a fixed number.
        for (var patience = Stopwatch.StartNew(); saved.Count == 0 && patience.Elapsed.TotalSeconds < 20; Thread.Sleep(10))
        {
            Frames(1);
        }
        Assert.Equal(["Farm/Hen/Egg.template.json"], saved);
        // Only the egg was saved, yet the hen that places it must change too. The list above names
        // just the saved file, not those that depend on it.
        Assert.Equal("Brown", Resources.Load<SceneObject>("Farm/Hen/Hen")!.Transform.Children[0].SceneObject.Name);
        // Objects that hold the settings would go on with the old ones, so these stay.
        Assert.Same(settings, Resources.Load<DataAsset>("Settings"));
    }
}
