/*
 * Works through a queue in OnFrame: it starts a module, waits while that one is current, and goes
 * on when its Succeeded or Failed event reaches Finish. Once the queue is empty, the
 * GameInitializer is loaded from the resources; its success hides the screen and runs the
 * post-initialization actions. The screen is kept in a static field, because Show creates it
 * without needing a component. A module that fails with HaltOnFailure switches the component off,
 * so no further module is started.
 */
using System;
using System.Collections.Generic;
using Engine;
using Engine.Assets;
using Engine.Objects;

namespace Roded.Initialization;

/// <summary>
/// Starts the game: brings up the framework's modules one after another, at most one a frame, then the game itself,
/// and then takes the initialization screen away. It stands in the first scene.
/// </summary>
public sealed class AppInitializer : SceneComponent
{
    private const string GameInitializerPath = "Initialization/GameInitializer";

    private static InitializationScreen s_initializationScreen;

    [Authored]
    private List<ModuleInitializer> _moduleInitializers = [];

    [Authored]
    private List<ScriptableAction> _postInitializationActions = [];

    private ModuleInitializer _currentInitializer;

    // Null once all modules had their turn.
    private Queue<ModuleInitializer> _queuedInitializers;

    protected override void OnCreated() => _queuedInitializers = new Queue<ModuleInitializer>(_moduleInitializers);

    protected override void OnFrame()
    {
        // A current module that has been destroyed no longer counts as alive, so it can't hold up
        // the queue.
        if (_queuedInitializers is null || Alive(_currentInitializer))
        {
            return;
        }
        // With three modules that succeed at once, the first three frames start one each, and the
        // fourth finds the queue empty and starts the game.
        if (_queuedInitializers.TryDequeue(out var next))
        {
            Process(next);
        }
        else
        {
            _queuedInitializers = null;
            InitializeGame();
        }
    }

    /// <summary>Covers the start with a screen made from the template.</summary>
    public static void Show(InitializationScreen template)
    {
        ThrowIfMissing(template);
        s_initializationScreen = Instantiate(template);
        s_initializationScreen.Hidden += OnHidden;
        s_initializationScreen.Show();
    }

    public static void Quit() => App.Quit();

    public static void Invoke(IEnumerable<IInvocable> actions)
    {
        ArgumentNullException.ThrowIfNull(actions);
        foreach (var action in actions)
        {
            if (Alive(action))
            {
                action.Invoke();
            }
        }
    }

    private void Process(ModuleInitializer module)
    {
        // This must come before Initialize, because a module may report within that call. Set
        // afterwards, it would make the queue wait for a report that had already come.
        _currentInitializer = module;
        if (Alive(module))
        {
            // Removing the handler first leaves a single subscription even if the same module
            // stands in the list twice.
            module.Succeeded -= OnSucceeded;
            module.Succeeded += OnSucceeded;
            module.Failed -= OnFailed;
            module.Failed += OnFailed;
            module.Initialize();
        }
    }

    private void OnSucceeded(ScriptableInitializer initializer)
    {
        ThrowIfMissing(initializer);
        Finish(initializer);
    }

    private void OnFailed(ScriptableInitializer initializer)
    {
        ThrowIfMissing(initializer);
        if (initializer.HaltOnFailure)
        {
            // The start ends here for good, and its screen stays.
            ComponentEnabled = false;
        }
        else
        {
            Finish(initializer);
        }
    }

    // A module may report again while another one has its turn.
    private void Finish(ScriptableInitializer initializer)
    {
        if (initializer == _currentInitializer)
        {
            _currentInitializer = null;
        }
    }

    private void InitializeGame()
    {
        try
        {
            var game = Resources.Load<GameInitializer>(GameInitializerPath);
            if (Alive(game))
            {
                game.Succeeded -= OnGameInitializerSuccess;
                game.Succeeded += OnGameInitializerSuccess;
                game.Initialize();
            }
            else
            {
                EngineLog.Warning($"Missing GameInitializer (\"Resources/{GameInitializerPath}\").", this);
                // Without a game initializer the start still counts as finished, so the screen
                // goes and the actions run.
                OnGameInitializerSuccess(null);
            }
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception, this);
        }
    }

    private void OnGameInitializerSuccess(ScriptableInitializer initializer)
    {
        if (Alive(initializer))
        {
            initializer.Succeeded -= OnGameInitializerSuccess;
        }
        if (Alive(s_initializationScreen))
        {
            s_initializationScreen.Hide();
        }
        Invoke(_postInitializationActions);
    }

    private static void OnHidden(InitializationScreen screen)
    {
        ThrowIfMissing(screen);
        screen.Hidden -= OnHidden;
        // The screen is destroyed only when it reports that it is hidden, so Hide may take several
        // frames.
        screen.Destroy();
    }
}
