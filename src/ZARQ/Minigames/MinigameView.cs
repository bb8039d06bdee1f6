using System.Collections.Generic;
using Engine;
using Engine.Motion;
using Engine.Objects;
using Roded.Audio;
using Roded.Pausing;
using ZARQ.Assets;
using ZARQ.Flow;
using ZARQ.GameScene;
using ZARQ.Missions;
using ZARQ.Services;
using ZARQ.Services.Core;
using ZARQ.Services.Minigames;
using ZARQ.Telemetry;
using ZARQ.Utilities;

namespace ZARQ.Minigames;

/// <summary>The view of a minigame, which runs as a machine of states.</summary>
public class MinigameView : GameSceneView, IPausable
{
    public const string VIEW_KEY = "MinigameView";

    [Authored]
    protected MinigameContext m_MinigameContext;

    /// <summary>Played once before the loop.</summary>
    [Authored]
    protected string m_MusicStart = "";

    [Authored]
    protected string m_MusicLoop = "";

    /// <summary>Timelines that other code moves on, and that must stop during a pause. The engine stops all others, and all particles.</summary>
    [Authored]
    protected List<TimelinePlayer> m_PausableTimelines = [];

    /// <summary>The assets that are loaded with the scene.</summary>
    [Authored]
    protected List<AssetAnchor> m_AssetAnchors = [];

    protected PausableComponent m_PauseComponent;

    protected HeroMissionData m_HeroMissionData;

    protected readonly MinigamesBackButtonService m_MinigameBackButtonService = new();

    /// <summary>The mission it is played for; null when there is none.</summary>
    public HeroMissionData HeroMissionData => m_HeroMissionData;

    /// <summary>The game itself is being played, not the film before or the celebration after it.</summary>
    public virtual bool IsGameplayState => IfAlive(m_MinigameContext)?.CurrentMachineState is { } state && state.StateId == eMinigameStateID.GAMEPLAY;

    public virtual void OnPause()
    {
        IfAlive(CurrentCharacter)?.OnPause();
        m_PausableTimelines.ForEach(static timeline => IfAlive(timeline)?.Pause());
    }

    public virtual void OnResume()
    {
        IfAlive(CurrentCharacter)?.OnResume();
        m_PausableTimelines.ForEach(static timeline => IfAlive(timeline)?.Play());
    }

    public override void OnViewLoaded(Dictionary<string, object> parameters)
    {
        base.OnViewLoaded(parameters);
        m_HeroMissionData = new MinigameParameters(parameters).HeroMissionData;
        m_AssetAnchors.ForEach(static anchor => anchor.DoLoad());
    }

    protected virtual void PlayMusic()
    {
        AudioManager.Existing?.StopMusic(fadeOut: false);
        if (m_MusicLoop.Length == 0)
        {
            return;
        }
        AudioManager.Instance?.SetMusicAsLooping(true);
        if (m_MusicStart.Length > 0)
        {
            ZARQAudioManager.Instance?.PlayMusic(m_MusicStart, m_MusicLoop);
        }
        else
        {
            AudioManager.Instance?.PlayMusic(m_MusicLoop);
        }
    }

    protected override void Initialize()
    {
        base.Initialize();
        if (HoundSquadTelemetryService.Find<HeroMissionTelemetryTracker>() is { } told)
        {
            told.TimeAtMinigameStart = (float)Clock.SceneTime;
        }
        m_PauseComponent = new PausableComponent(this);
        PlayMusic();
        IfAlive(m_MinigameContext)?.Initialize(new() { [VIEW_KEY] = this });
        m_MinigameBackButtonService.ClearActions();
        m_MinigameBackButtonService.Initialize(null);
    }

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        Locator.Get<LoadingScreenService>()?.HideLoadingScreen();
        IfAlive(m_MinigameContext)?.StartContext();
        VOController.ResetVOSession(VOController.eVOSession.HERO_MODE_CYCLE);
    }

    protected override void OnFocusGain()
    {
        base.OnFocusGain();
        if (IsGameplayState)
        {
            Locator.Get<UIService>()?.ShowDefaults(false);
        }
    }

    protected override void OnFocusLost()
    {
        Locator.Get<UIService>()?.HideAll(false);
        base.OnFocusLost();
    }

    protected override void UpdateViewElements(float deltaTime)
    {
        base.UpdateViewElements(deltaTime);
        IfAlive(m_MinigameContext)?.UpdateContext(deltaTime);
    }

    protected override void LateUpdateViewElements(float deltaTime)
    {
        base.LateUpdateViewElements(deltaTime);
        IfAlive(m_MinigameContext)?.LateUpdateContext(deltaTime);
    }

    protected override void TurnOnGameCamera()
    {
        base.TurnOnGameCamera();
        Locator.Get<MinigameCameraService>()?.TurnOnMainCamera();
    }

    protected override void TurnOffGameCamera()
    {
        base.TurnOffGameCamera();
        Locator.Get<MinigameCameraService>()?.TurnOffMainCamera();
    }

    protected override void Dispose()
    {
        base.Dispose();
        IfAlive(m_MinigameContext)?.Dispose();
        m_PauseComponent?.Unregister();
        m_PauseComponent = null;
        m_HeroMissionData = null;
        m_MinigameBackButtonService.Dispose();
        m_AssetAnchors.ForEach(static anchor => IfAlive(anchor)?.Dispose());
    }
}
