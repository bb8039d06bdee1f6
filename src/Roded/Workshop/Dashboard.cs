using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine;
using Engine.Device;
using Engine.Frame;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Pages;
using Roded.Analytics.Debugging;
using Roded.Debugging;

namespace Roded.Workshop;

/// <summary>
/// The one window for developers, over whatever is played. What it shows are tabs; those that were opened stand in a row and are
/// there again the next time. Locked, it shines through and leaves all touches to the game.
/// </summary>
public sealed class Dashboard : DeveloperPage
{
    public const string TabIndexPrefix = "DevorniDashboard.Index.";

    private const float Margin = 40;
    private const float LockedOpacity = 0.3f;

    private static readonly GuiStyle s_corner = new() { FontSize = 14 };

    private static List<Func<IContent>> s_contents = [];
    private static List<IContent> s_tabs = [];
    private static IReadOnlyCollection<string> s_authorizedTabNames = DashboardConfiguration.Defaults.AuthorizedTabNames;
    private static IContent s_activeTab;
    private static bool s_isListed;

    /// <summary>It is in sight, locked or not.</summary>
    public static bool IsOpen { get; private set; }

    public static bool IsLocked { get; private set; }

    /// <summary>The name of the tab in sight.</summary>
    public string ActiveTab { get => s_activeTab?.ContentName ?? ""; set => LoadContent(value); }

    public static bool IsFPSDisplayed { get; set; }

    public static bool HasFPSBackground { get; set; }

    private static IEnumerable<IContent> OrderedTabs => s_tabs.Where(static tab => tab.TabIndex >= 0).OrderBy(static tab => tab.TabIndex);

    /// <summary>The game's own stand before the framework's.</summary>
    public static void AddContent(Func<IContent> make) => s_contents.Insert(0, make);

    public static void UpdateConfiguration(DashboardConfiguration configuration)
    {
        if (Alive(configuration))
        {
            s_authorizedTabNames = configuration.AuthorizedTabNames ?? [HomeTab.TabName];
        }
    }

    /// <summary>Lets those tabs work that a developer wants from the start on.</summary>
    public static void Prewarm()
    {
        foreach (var name in Preferences.GetText(SerializableTab.PrewarmSaveKey).Split(',', StringSplitOptions.RemoveEmptyEntries))
        {
            InstanceAllContents();
            GetContent(name)?.Load();
        }
    }

    public static IContent GetContent(string contentName) => s_tabs.Find(tab => tab.ContentName == contentName);

    public static void Activate()
    {
        if (IsLocked)
        {
            IsLocked = false;
            return;
        }
        IsOpen = true;
        InstanceAllContents();
        s_tabs.ForEach(static tab => tab.Load());
        ReorderTabIndices();
        LoadContent(HomeTab.TabName);
    }

    /// <summary>What tabs have collected outlives them.</summary>
    public static void Deactivate()
    {
        UnloadContent();
        s_tabs.ForEach(static tab => tab.Save());
        s_tabs.Clear();
        (IsOpen, IsLocked) = (false, false);
    }

    public static void LoadContent(string contentName)
    {
        if (GetContent(contentName) is not { } content || content == s_activeTab)
        {
            return;
        }
        UnloadContent();
        s_activeTab = content;
        content.Load();
        content.LoadElements();
        if (content.TabIndex < 0)
        {
            content.TabIndex = OrderedTabs.Count();
        }
    }

    protected override void OnFrame() => Statistics.Sample();

    protected override void OnGui()
    {
        DrawCorner();
        if (!IsOpen)
        {
            return;
        }
        Gui.Color = Color.White.WithAlpha(IsLocked ? LockedOpacity : 1);
        Gui.IsOutOfReach = IsLocked;
        Gui.Window(0, new Rect(Margin, Margin, Window.Width - Margin * 2, Window.Height - Margin * 2), "", static _ => DrawWindow());
        (Gui.Color, Gui.IsOutOfReach) = (Color.White, false);
    }

    private static void InstanceAllContents()
    {
        if (s_tabs.Count == 0)
        {
            s_tabs = [.. s_contents.Select(static make => make()).Where(static tab => BuildInfo.IsDevelopmentBuild || s_authorizedTabNames.Contains(tab.ContentName))];
        }
    }

    private static void UnloadContent()
    {
        s_activeTab?.Save();
        s_activeTab?.UnloadElements();
        s_activeTab = null;
    }

    private static void ReorderTabIndices()
    {
        foreach (var (i, tab) in OrderedTabs.ToList().Index())
        {
            tab.TabIndex = i;
        }
    }

    private static void DrawWindow()
    {
        Gui.BeginRow();
        s_isListed ^= Gui.Button("+");
        foreach (var tab in OrderedTabs.ToList())
        {
            if (Gui.Button(tab.ContentName, tab == s_activeTab ? Gui.Skin.Button with { Background = Gui.Skin.Button.PressedBackground } : null))
            {
                LoadContent(tab.ContentName);
            }
            if (Gui.Button("×", null, 26))
            {
                tab.TabIndex = -1;
                ReorderTabIndices();
            }
        }
        Gui.FlexibleSpace();
        IsLocked |= Gui.Button("See through");
        var isClosed = Gui.Button("Close");
        Gui.EndRow();
        if (s_isListed)
        {
            DrawList();
        }
        s_activeTab?.Draw();
        if (isClosed)
        {
            Deactivate();
        }
    }

    private static void DrawList()
    {
        Gui.BeginRow();
        foreach (var tab in s_tabs.Where(static tab => tab is { DisplayInDashboard: true, TabIndex: < 0 }).ToList())
        {
            if (Gui.Button(tab.ContentName))
            {
                LoadContent(tab.ContentName);
                s_isListed = false;
            }
        }
        Gui.EndRow();
    }

    // What stays in sight when the window is closed.
    private static void DrawCorner()
    {
        var lines = Statistics.GetProfilerIds.Select(static id => $"{Statistics.GetLabelNameForId(id)}: {Statistics.GetUpdatedDataForId(id)}").ToList();
        if (IsFPSDisplayed && Clock.UnscaledDelta > 0)
        {
            lines.Insert(0, string.Format(CultureInfo.InvariantCulture, "{0:0.0}ms {1:0.}fps", Clock.UnscaledDelta * 1000, 1 / Clock.UnscaledDelta));
        }
        if (lines.Count > 0)
        {
            Gui.Label(new Rect(10, Window.Height * 0.45f, 260, lines.Count * 20 + 8), string.Join('\n', lines),
                HasFPSBackground ? s_corner with { Background = new Color(0, 0, 0, 0.6f) } : s_corner);
        }
    }

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget()
    {
        s_contents = [static () => new HomeTab(), static () => new EngineConsoleTab(), static () => new StatisticsTab(), static () => new TelemetryTab(), static () => new AdvertisingTab(), static () => new DownloadsTab(), static () => new ExampleContentTab(), static () => new SettingsTab()];
        s_tabs = [];
        s_activeTab = null;
        s_authorizedTabNames = DashboardConfiguration.Defaults.AuthorizedTabNames;
        (IsOpen, IsLocked, IsFPSDisplayed, HasFPSBackground, s_isListed) = (false, false, false, false, false);
        ConsoleTab.Forget();
        EngineConsoleTab.Forget();
        Statistics.Forget();
    }
}
