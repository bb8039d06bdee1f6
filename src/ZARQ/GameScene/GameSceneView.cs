using System.Collections.Generic;
using Engine;
using Engine.Frame;
using Engine.Motion;
using Engine.Objects;
using Roded.Cameras;
using Roded.Flow;
using Roded.Pausing;
using ZARQ.Characters;
using ZARQ.Flow;
using ZARQ.Services;
using ZARQ.Services.Core;
using ZARQ.Utilities;

namespace ZARQ.GameScene;

/// <summary>The view of a scene in which one plays. It brings the scene's services up, moves them on and takes them down.</summary>
public class GameSceneView : View
{
    public const string PROJECT_MAIN_CAMERA_NAME = "MainCamera";

    protected static Character CurrentCharacter => IfAlive(Locator.Get<CharacterService>())?.CurrentCharacter;

    /// <summary>Coming back from these, the game goes on.</summary>
    private static readonly List<string> UNPAUSE_FROM_SCENES_KEYS =
    [
        FlowConstants.FlowScenes.SETTINGS, FlowConstants.FlowScenes.WORLD_MAP, FlowConstants.FlowScenes.COLLECTION_SCREEN, FlowConstants.FlowScenes.CONTENT_RELEASE_UPSELL_POPUP,
    ];

    [Authored, Needed]
    protected ServicesHandler m_ServiceHandler;

    // Scenes in which one plays follow each other closely enough to meet.
    private static readonly List<GameSceneView> s_playing = [];

    protected Scene m_LastActiveScene;
    protected bool m_HasInitialized;
    protected bool m_HasCleanedUp;

    /// <summary>Shows films about new places and pups.</summary>
    protected ContentReleaseViewComponent m_ContentReleaseComponent;

    protected override void OnCreated()
    {
        m_ContentReleaseComponent = new SceneObject(nameof(ContentReleaseViewComponent), Transform).AddComponent<ContentReleaseViewComponent>();
        base.OnCreated();
    }

    public override void OnViewLoading(Dictionary<string, object> parameters)
    {
        base.OnViewLoading(parameters);
        StartLoading();
        Initialize();
    }

    protected override void OnFrame()
    {
        if (m_HasInitialized && !m_HasCleanedUp)
        {
            UpdateViewElements(Clock.Delta);
        }
    }

    protected override void OnLateFrame()
    {
        if (m_HasInitialized && !m_HasCleanedUp)
        {
            LateUpdateViewElements(Clock.Delta);
        }
    }

    protected virtual void Initialize()
    {
        if (m_HasInitialized)
        {
            return;
        }
        m_HasInitialized = true;
        s_playing.Add(this);
        SwitchMainCamera(false);
        m_LastActiveScene = Scenes.Active;
        if (Transform.Root.SceneObject.Scene is { } own)
        {
            Scenes.Active = own;
        }
        GamePause.IsPausedScene = IsPlaying;
        InitializeServices();
    }

    /// <summary>Initializes the services; <see cref="OnGameSceneInitialized"/> follows when they are ready.</summary>
    protected virtual void InitializeServices()
    {
        // A service that fails must keep nobody out of the scene, nor in it.
        Guard.Run(m_ServiceHandler, static services => services.InitializeServices());
        OnGameSceneInitialized();
    }

    protected virtual void OnGameSceneInitialized()
    {
        StopLoading();
        TurnOnGameCamera();
    }

    protected virtual void Dispose()
    {
        if (m_HasCleanedUp || !m_HasInitialized)
        {
            return;
        }
        (m_HasInitialized, m_HasCleanedUp) = (false, true);
        // The next scene may be active already.
        if (Scenes.Active == Transform.Root.SceneObject.Scene && m_LastActiveScene is { IsLoaded: true })
        {
            Scenes.Active = m_LastActiveScene;
        }
        Guard.Run(m_ServiceHandler, static services => services.CleanUpServices());
        m_ServiceHandler.RemoveServices();
        m_LastActiveScene = null;
        // The next scene may be here already, and have a camera of its own.
        s_playing.Remove(this);
        SwitchMainCamera(s_playing.Count == 0);
        if (s_playing.Count == 0)
        {
            // Stops lines about a place that has been unloaded.
            VOController.UnloadAllVOResources();
        }
    }

    /// <summary>A part of the game stops during a pause; screens above the game don't.</summary>
    protected virtual bool IsPartOfGame(Scene scene) => Alive(this) && scene == Transform.Root.SceneObject.Scene;

    protected virtual void TurnOnGameCamera()
    {
    }

    protected virtual void TurnOffGameCamera()
    {
    }

    protected virtual void UpdateViewElements(float deltaTime)
    {
        m_ServiceHandler.UpdateServices(deltaTime);
        if (!PauseManager.Instance.IsPaused)
        {
            Tweens.StepGameClock(deltaTime);
        }
    }

    protected virtual void LateUpdateViewElements(float deltaTime) => m_ServiceHandler.LateUpdateServices(deltaTime);

    protected virtual void ProcessClosingScene()
    {
    }

    protected override void OnFocusGain()
    {
        // Back from itself means that the screen it was paused for never came.
        if (UNPAUSE_FROM_SCENES_KEYS.Contains(FlowManager.Instance.LastActiveViewKey) || FlowManager.Instance.LastActiveViewKey == Key)
        {
            Locator.Get<PauseService>()?.ResumeGame();
        }
        TakeChosenCharacter();
        if (FlowManager.Instance.LastActiveViewKey == FlowConstants.FlowScenes.TREAT_REWARD && CurrentCharacter is { } fed && Alive(fed))
        {
            fed.GetCharacterController<CharacterSpeedController>()?.TriggerTreatBoost(new TownParameters(Parameters).IsSeasonalTreat, 0);
        }
        base.OnFocusGain();
    }

    protected override void OnViewClosed()
    {
        ProcessClosingScene();
        TurnOffGameCamera();
        Dispose();
        base.OnViewClosed();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Dispose();
    }

    // Asked for every thing in every frame of a pause, so nothing is made here.
    private static bool IsPlaying(Scene scene)
    {
        foreach (var view in s_playing)
        {
            if (view.IsPartOfGame(scene))
            {
                return true;
            }
        }
        return false;
    }

    private void TakeChosenCharacter()
    {
        if (new TownParameters(Parameters).ChosenCharacter is { } chosen && CurrentCharacter is { } current && Alive(current))
        {
            var previous = current.CharacterName;
            if (Locator.Get<CharacterService>().TrySwapCharacter(new CharacterSwapData { CharacterName = chosen, ShowLoadingIcon = true }))
            {
                CharacterChangeGameEvent.SendEvent(CharacterChangeGameEvent.eChangePointType.HERO_SELECT_SCREEN, previous, chosen);
            }
        }
    }

    private static void SwitchMainCamera(bool isOn)
    {
        if (CameraManager.Existing?.MainCamera is { } camera && Alive(camera))
        {
            camera.ComponentEnabled = isOn;
        }
    }
}
