/*
 * Checks how AppInitializer brings the game up: its modules in order, one after another, then the
 * GameInitializer, then the actions, after which the screen is removed. Modules, game and actions
 * are small test types that write to one shared log, so the order of its entries is the order of
 * the start. The first test builds everything from JSON, while the two about failures use the
 * Start helper. The last test restarts the app to see which scenes come along.
 */
using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Device;
using Engine.Objects;
using Roded.Initialization;

namespace Roded.Tests.Initialization;

public sealed class AppInitializerTests : RodedTest
{
    private static readonly List<string> s_log = [];

    /// <summary>
    /// The log is static because the modules are made from assets and can't reach the test. The
    /// constructor runs before each test and empties it.
    /// </summary>
    public AppInitializerTests() => s_log.Clear();

    [Fact]
    public void Modules_come_up_one_a_frame_then_the_game_then_the_screen_goes()
    {
        Write("Logo.template.json", """{ "components": [{ "type": "InitializationScreen", "_root": "Picture" }], "children": [{ "name": "Picture", "active": false }] }""");
        Write("Initialization/Screen.asset.json", """{ "type": "InitializationSettings", "_initializationScreen": "res:Logo" }""");
        WriteFrameworkSettings("Initialization/Screen");
        Write("Initialization/GameInitializer.asset.json", """{ "type": "TestGame" }""");
        Write("Cover.asset.json", """{ "type": "InitializationInitializer" }""");
        Write("Slow.asset.json", """{ "type": "TestModule", "IsSlow": true }""");
        Write("Last.asset.json", """{ "type": "TestModule", "Dependencies": ["Slow", null] }""");
        Write("Show.asset.json", """{ "type": "TestAction" }""");
        Write("First.scene.json", """
            { "objects": [{ "name": "Start", "components": [{ "type": "AppInitializer",
                "_moduleInitializers": ["Cover", null, "Slow", "Last", "Last"], "_postInitializationActions": ["Show"] }] }] }
            """);
        Assert.NotNull(Scenes.Load("First"));

        Frames(1);
        var screen = Assert.Single(Scenes.FindComponents<InitializationScreen>());
        // The template has the picture switched off, so it is the screen that turns it on.
        Assert.True(screen.Transform.Find("Picture")!.SceneObject.ActiveInHierarchy);
        Frames(5);
        // "Slow" hasn't reported success, so the start stays with it for as many frames as it
        // takes.
        Assert.Equal(["Slow starts"], s_log);
        // Loading gives the same object that the initializer holds, so finishing it here lets the
        // start go on.
        Resources.Load<TestModule>("Slow")!.Finish();
        Frames(2);
        Assert.Equal(["Slow starts", "Last starts"], s_log);
        Assert.True(Alive(screen));
        Frames(1);
        Assert.Equal(["Slow starts", "Last starts", "game", "action"], s_log);
        Assert.False(Alive(screen));
        Frames(3);
        // Four entries after further frames show that nothing runs a second time.
        Assert.Equal(4, s_log.Count);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_failure_is_skipped_with_all_that_need_it()
    {
        Write("Off.asset.json", """{ "type": "TestModule", "IsOff": true }""");
        Write("Needy.asset.json", """{ "type": "TestModule", "Dependencies": ["Off"] }""");
        Write("Free.asset.json", """{ "type": "TestModule" }""");
        Start("Off", "Needy", "Free");
        // "Off" is disabled, and "Needy" is skipped because it depends on it. Neither reaches
        // InitializeModule, so only "Free" is in the log. The last warning comes because this test
        // writes no GameInitializer.
        Frames(4);
        Assert.Equal(["Free starts"], s_log);
        Assert.Equal(
        [
            "Warning: TestModule: Module is disabled.", "Warning: TestModule: Uninitialized dependencies (TestModule).",
            "Warning: Missing GameInitializer (\"Resources/Initialization/GameInitializer\").",
        ], Complaints.ConvertAll(line => "Warning: " + line));
    }

    [Fact]
    public void A_failure_that_halts_ends_the_start()
    {
        Write("Broken.asset.json", """{ "type": "TestModule", "_haltOnFailure": true, "IsBroken": true }""");
        Write("Free.asset.json", """{ "type": "TestModule" }""");
        Start("Broken", "Free");
        Frames(4);
        // "Free" never starts. The exception is the only complaint, so the start doesn't get as
        // far as looking for the GameInitializer.
        Assert.Equal(["Broken starts"], s_log);
        Assert.Equal("InvalidOperationException: broken [Broken (TestModule)]", Assert.Single(Complaints));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_start_elsewhere_brings_the_first_scene_along(bool isEnabled)
    {
        Write("Initialization.scene.json", """{ "objects": [{ "name": "Start" }] }""");
        Write("Meadow.scene.json", """{ "objects": [{ "name": "Meadow" }] }""");
        InitializationSceneLoader.IsEnabled = isEnabled;
        // The switch has to be stored before the app ends, because the app that starts next reads
        // it.
        Preferences.Save();
        var options = Engine.App.Options;
        Engine.App.End();
        Engine.App.Start(new Engine.AppOptions
        {
            HasFixedClock = options.HasFixedClock,
            ContentRoot = options.ContentRoot,
            UserFolder = options.UserFolder,
            HasWindow = false,
            Assemblies = options.Assemblies,
            Scenes = ["Initialization", "Meadow"],
            StartScene = "Meadow",
        });
        Assert.Equal("Meadow", Scenes.Active.Name);
        // "Meadow" stays the active scene either way. When the switch is on, the first scene of
        // the list is loaded as well, and its object is alive.
        Assert.Equal(isEnabled, Alive(Scenes.FindObject("Start")));
    }

    private static void Start(params string[] modules)
    {
        // The object stays inactive until the list is set. An active one would start the component
        // as soon as it is added, with no modules.
        var thing = new SceneObject("Start", active: false);
        var list = Array.ConvertAll(modules, Resources.Load<ModuleInitializer>);
        Engine.Content.AuthoredType.Of(typeof(AppInitializer)).Find("_moduleInitializers")!
            .Set(thing.AddComponent<AppInitializer>(), new List<ModuleInitializer>(list));
        thing.SetActive(true);
    }

    /// <summary>
    /// A module whose course is chosen by its fields, which the JSON of the asset fills.
    /// </summary>
    internal sealed class TestModule : ModuleInitializer
    {
        public bool IsSlow;
        public bool IsOff;
        public bool IsBroken;

        protected override bool IsEnabled => !IsOff;

        /// <summary>
        /// Reports the success that InitializeModule holds back when IsSlow is set.
        /// </summary>
        public void Finish() => OnSuccess();

        protected override void InitializeModule()
        {
            // Written before the exception is thrown, so a broken module is in the log too.
            s_log.Add(AssetName + " starts");
            if (IsBroken)
            {
                throw new InvalidOperationException("broken");
            }
            if (!IsSlow)
            {
                OnSuccess();
            }
        }

        /// <summary>
        /// Always true, yet a slow module still holds up the start, so it is OnSuccess that lets it
        /// go on.
        /// </summary>
        protected override bool IsModuleInitialized() => true;
    }

    internal sealed class TestGame : GameInitializer
    {
        protected override void InitializeGame() => s_log.Add("game");
    }

    internal sealed class TestAction : ScriptableAction
    {
        public override void Invoke() => s_log.Add("action");
    }
}
