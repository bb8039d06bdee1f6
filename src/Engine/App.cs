using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.Linq;
using System.Reflection;
using System.Runtime.InteropServices;
using Engine.Frame;
using Engine.Numbers;
using Engine.Objects;

namespace Engine;

/// <summary>The settings with which a program starts the engine.</summary>
public sealed class AppOptions
{
    /// <summary>The folder that holds all content.</summary>
    public required string ContentRoot { get; init; }

    /// <summary>The folder for saves, preferences and downloads.</summary>
    public required string UserFolder { get; init; }

    public string Title { get; init; } = "";

    /// <summary>The identifier of the game for systems and stores: the maker's domain in reverse, then the game.</summary>
    public string Identifier { get; init; } = "";

    /// <summary>The resource path of the picture that stands for the game in the window's frame and the list of programs.</summary>
    public string? Icon { get; init; }

    public string Version { get; init; } = "0.0.0";

    /// <summary>The assemblies whose components content may name and whose start hooks run, lowest floor first.</summary>
    public IReadOnlyList<Assembly> Assemblies { get; init; } = [];

    /// <summary>The game's scenes in their order; the first one starts the game.</summary>
    public IReadOnlyList<string> Scenes { get; init; } = [];

    /// <summary>The scene to start with instead of the first.</summary>
    public string? StartScene { get; init; }

    /// <summary>A real window with picture and sound, or none of them.</summary>
    public bool HasWindow { get; init; } = true;

    /// <summary>Draws everything as for a window, but shows none and needs no screen: for stills.</summary>
    public bool IsOffscreen { get; init; }

    /// <summary>
    /// Time passes only as frames are run, each 1/60 s, however long they really take: for tests and recordings.
    /// </summary>
    public bool HasFixedClock { get; init; }

    /// <summary>Reloads files that are saved in the content folder while the game runs. For people who make the game.</summary>
    public bool WatchesContent { get; init; }

    public int Width { get; init; } = 1280;
    public int Height { get; init; } = 720;

    /// <summary>The window opens where the player left it and as large, and fills the screen at first, instead of in that size.</summary>
    public bool KeepsWindowPlace { get; init; }
}

/// <summary>The running game as a whole: it starts, runs frame by frame, and ends in an order that loses nothing.</summary>
public static class App
{
    /// <summary>
    /// Writes data when the game loses the focus and when it ends: after all objects have written theirs, in the order in which
    /// they were added.
    /// </summary>
    private static readonly List<Action> s_lastWrites = [];

    private static readonly ConcurrentDictionary<Assembly, (MethodInfo Method, StartHookAttribute About)[]> s_startHooks = [];

    private static AppOptions? s_options;

    public static event Action<bool>? PauseChanged;
    public static event Action? Quitting;
    public static event Action? LowMemory;

    public static AppOptions Options => s_options ?? throw new InvalidOperationException("The engine has not started.");

    public static bool IsRunning { get; private set; }

    /// <summary>The number of this start within the process. Work that is left over from an earlier start is ignored.</summary>
    internal static int RunNumber { get; private set; }

    /// <summary>True while the last hooks run: nothing new should be made.</summary>
    public static bool IsQuitting { get; private set; }

    public static bool QuitRequested { get; private set; }

    public static bool HasFocus { get; private set; } = true;

    /// <summary>Minimized, which is not the game's own pause.</summary>
    public static bool IsMinimized { get; private set; }

    /// <summary>Ends the game after this frame.</summary>
    public static void Quit() => QuitRequested = true;

    /// <summary>
    /// On a phone this leaves the game running in the background. A desktop has no way back to such a game, so it is saved and
    /// ends.
    /// </summary>
    public static void SendToBackground() => Quit();

    /// <summary>Adds something to write when the game is minimized, and at the very end, when even the objects' last hooks have run.</summary>
    public static void WriteLast(Action write) => s_lastWrites.Add(write);

    /// <summary>Sets the engine up and loads the first scene between the start hooks.</summary>
    public static void Start(AppOptions options)
    {
        s_options = options;
        RunNumber++;
        Reset();
        Device.UserFiles.Claim();
        IsRunning = true;
        Scenes.BuildList = options.Scenes;
        Content.TypeNames.SetAssemblies(options.Assemblies.Prepend(typeof(App).Assembly).Distinct());
        Assets.Lasting.Begin(options);
        if (options.WatchesContent)
        {
            Assets.ContentWatch.Begin(options.ContentRoot);
        }
        Layers.LoadNames();
        Device.Window.Open(options);
        if (options is { HasWindow: true, IsOffscreen: false, Icon: { } path } && Assets.Resources.Load<Drawing.Texture>(path) is { } icon)
        {
            Device.Window.SetIcon(icon.Pixels, icon.Width);
        }
        Drawing.Picture.Open();
        Sound.Mixer.Open();
        if (options.HasFixedClock)
        {
            SharedRandom.Fix();
        }
        RunStartHooks(StartMoment.BeforeFirstScene);
        var first = options.StartScene ?? options.Scenes.FirstOrDefault();
        if (first is not null && Scenes.Load(first) is null)
        {
            EngineLog.Error($"The first scene \"{first}\" can't be loaded.");
        }
        RunStartHooks(StartMoment.AfterFirstScene);
    }

    /// <summary>Runs the started game at the speed of the world outside, until something ends it.</summary>
    public static void Run()
    {
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, QuitOnSignal);
        using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, QuitOnSignal);
        using var hungUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, QuitOnSignal);
        CodeWarmUp.Begin();
        var pacer = new FramePacer();
        var last = pacer.Now;
        while (!QuitRequested)
        {
            if (IsMinimized)
            {
                // As on a phone, a game that nobody sees stands still.
                Device.Window.TakeEvents(waitMilliseconds: 100);
                continue;
            }
            pacer.WaitForFrame();
            var now = pacer.Now;
            RunFrame((float)(now - last), now);
            last = now;
        }
        End();
    }

    /// <summary>Runs one frame that took this long.</summary>
    public static void RunFrame(float seconds, double? realTime = null)
    {
        Clock.Advance(seconds, realTime ?? Clock.RealTime + seconds);
        FrameLoop.Run();
        Garbage.CollectAfter(FrameLoop.Elapsed);
    }

    /// <summary>Ends the game: raises the events for lost focus, pause and quit, destroys all scenes, then writes the last data.</summary>
    public static void End()
    {
        if (!IsRunning)
        {
            return;
        }
        SetFocus(false);
        SetMinimized(true);
        IsQuitting = true;
        Guard.Raise(Quitting);
        Broadcast(static component => component.OnAppQuitting());
        foreach (var scene in Scenes.All.Reverse().Append(Scenes.Kept).ToArray())
        {
            Scenes.Remove(scene);
        }
        Lifecycle.EndDoomed();
        Routine.LetGoOfEnded();
        WriteAll();
        Assets.Lasting.FindTouched();
        IsRunning = false;
        Device.AudioOutput.Stop();
        Drawing.Picture.Close();
        Device.Window.Close();
        Device.UserFiles.Release();
    }

    private static void QuitOnSignal(PosixSignalContext context)
    {
        context.Cancel = true;
        Quit();
    }

    internal static void SetFocus(bool hasFocus)
    {
        if (HasFocus != hasFocus)
        {
            HasFocus = hasFocus;
            Broadcast(component => component.OnAppFocusChanged(hasFocus));
            if (!hasFocus)
            {
                Device.Saves.WriteNow();
            }
        }
    }

    internal static void SetMinimized(bool isMinimized)
    {
        if (IsMinimized != isMinimized)
        {
            IsMinimized = isMinimized;
            Guard.Raise(PauseChanged, isMinimized);
            Broadcast(component => component.OnAppPauseChanged(isMinimized));
            if (isMinimized)
            {
                // The player may never come back to a minimized game, so everything is saved now.
                WriteAll();
            }
        }
    }

    private static void WriteAll()
    {
        Device.Saves.WriteNow();
        foreach (var write in s_lastWrites)
        {
            Guard.Run(write);
        }
        Device.Preferences.Save();
    }

    internal static void RaiseLowMemory() => Guard.Raise(LowMemory);

    private static void Broadcast(Action<SceneComponent> hook)
    {
        foreach (var component in Scenes.FindComponents<SceneComponent>())
        {
            if (component.IsRunning)
            {
                Guard.Run(component, hook);
            }
        }
    }

    private static void RunStartHooks(StartMoment moment)
    {
        var hooks = Options.Assemblies.Prepend(typeof(App).Assembly).Distinct().SelectMany(static assembly => s_startHooks.GetOrAdd(assembly, FindStartHooks))
            .Where(hook => hook.About.Moment == moment).OrderBy(static hook => hook.About.Order).ThenBy(static hook => hook.Method.DeclaringType!.FullName).ThenBy(static hook => hook.Method.Name);
        foreach (var (hook, _) in hooks.ToArray())
        {
            Guard.Run(() => hook.Invoke(null, BindingFlags.DoNotWrapExceptions, null, null, null), hook.DeclaringType);
        }
    }

    private static (MethodInfo Method, StartHookAttribute About)[] FindStartHooks(Assembly assembly)
        => [.. Content.CodeMarks.Of(assembly).Find<StartHookAttribute>().Cast<MethodInfo>().Select(static method => (method, method.GetCustomAttribute<StartHookAttribute>()!))];

    private static void Reset()
    {
        s_lastWrites.Clear();
        PauseChanged = null;
        Quitting = null;
        LowMemory = null;
        IsQuitting = QuitRequested = IsMinimized = false;
        HasFocus = true;
        FrameLoop.Current = FrameLoop.Default;
        Systems.Reset();
    }
}
