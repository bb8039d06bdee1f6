using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Flow;
using ZARQ.GameScene;
using ZARQ.Missions;
using ZARQ.Services;
using ZARQ.Services.Core;
using ZARQ.Services.Minigames;
using ZARQ.StateMachines;
using ZARQ.Utilities;

namespace ZARQ.Minigames;

/// <summary>The view of a minigame, which runs as a machine of states.</summary>
public class MinigameView : GameSceneView
{
    public const string VIEW_KEY = "MinigameView";

    private const string GameplayState = "GAMEPLAY";

    [Authored]
    protected MachineContext m_MinigameContext;

    protected HeroMissionData m_HeroMissionData;

    private readonly MinigamesBackButtonService m_MinigameBackButtonService = new();

    /// <summary>The mission it is played for; null when there is none.</summary>
    public HeroMissionData HeroMissionData => m_HeroMissionData;

    /// <summary>Neither before the game nor after it.</summary>
    public virtual bool IsGameplayState => IfAlive(m_MinigameContext)?.CurrentMachineState is { StateId: GameplayState };

    public override void OnViewLoaded(Dictionary<string, object> parameters)
    {
        base.OnViewLoaded(parameters);
        m_HeroMissionData = new MinigameParameters(parameters).HeroMissionData;
    }

    protected override void Initialize()
    {
        base.Initialize();
        IfAlive(m_MinigameContext)?.Initialize(new() { [VIEW_KEY] = this });
        m_MinigameBackButtonService.ClearActions();
        m_MinigameBackButtonService.Initialize(null);
    }

    protected override void OnViewOpened()
    {
        base.OnViewOpened();
        Locator.Get<LoadingScreenService>()?.HideLoadingScreen();
        IfAlive(m_MinigameContext)?.StartContext();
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

    protected override void TurnOnGameCamera() => Locator.Get<MinigameCameraService>()?.TurnOnMainCamera();

    protected override void TurnOffGameCamera() => Locator.Get<MinigameCameraService>()?.TurnOffMainCamera();

    protected override void Dispose()
    {
        base.Dispose();
        IfAlive(m_MinigameContext)?.Dispose();
        m_HeroMissionData = null;
        m_MinigameBackButtonService.Dispose();
    }
}
