using Engine.Objects;
using ZARQ.GameScene;
using ZARQ.NPC;
using ZARQ.Services;
using ZARQ.UI;
using ZARQ.Utilities;

namespace ZARQ.Ftux;

/// <summary>Kestan calls by the button of the map. The answer takes the pup to him at once.</summary>
public sealed class PostLaunchKestanCallState : FtuxState
{
    private const float HAND_HINT_DELAY_TIME = 1;
    private const float AUTO_END_STATE_WAIT_TIME = 20;

    [Authored, Needed]
    private Transform m_TeleportDestination;

    private readonly SandboxTeleportData m_TeleportData = new();
    private readonly ManualUpdateTimer m_HandHintDelayTimer = new(HAND_HINT_DELAY_TIME);
    private readonly ManualUpdateTimer m_AutoEndStateTimer = new(AUTO_END_STATE_WAIT_TIME);
    private bool m_IsTravelling;

    public PostLaunchKestanCallState()
    {
        Run(m_HandHintDelayTimer, OnHandHintDelayDone);
        Run(m_AutoEndStateTimer, Answer);
    }

    [AliveOrNull]
    private static WorldMapUIHandler Map => IfAlive(Display(eUIHandlerType.WORLD_MAP) as WorldMapUIHandler);

    public override void OnBegin()
    {
        base.OnBegin();
        m_IsTravelling = false;
        SetTouches(true);
        Display(eUIHandlerType.TREAT_COUNTER)?.Hide(false);
        Display(eUIHandlerType.DARKEN_BACKGROUND)?.Show(false);
        m_HandHintDelayTimer.Start();
        m_AutoEndStateTimer.Start();
        if (Map is { } map)
        {
            Allow(map.UIButton?.TouchHandler);
            map.UIButtonFired += OnButtonFired;
            AtEnd(() => Map?.UIButtonFired -= OnButtonFired);
            map.Show(false);
            map.ShowNPCCaller(eNPCType.Kestan, startHideTimer: false);
        }
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        if (m_IsTravelling && Locator.Get<SandboxTeleportService>() is { CurrentTeleportData: null })
        {
            // The journey has been refused, as another loading screen was on its way.
            Travel();
        }
    }

    protected override void ProcessStateEnded(bool isCleanUp)
    {
        base.ProcessStateEnded(isCleanUp);
        if (!isCleanUp && Map is { } map)
        {
            map.GoToWorldMapOnButtonFired = true;
            map.HideCaller(snap: true);
        }
        m_IsTravelling = false;
    }

    private void OnHandHintDelayDone()
    {
        if (Map is { } map)
        {
            PlayHandHint(map.DefaultAnchor, HINT_TIMER_DURATION, isWorldPosition: false);
        }
        VOController.PlayVoiceOver(eVoiceOverData.FTUX_SAURVALE_CALL);
    }

    private void OnButtonFired(UIHandler button) => Answer();

    private void Answer()
    {
        Map?.UIButtonFired -= OnButtonFired;
        StopHandHintTimer();
        m_HandHintDelayTimer.Stop();
        m_AutoEndStateTimer.Stop();
        AllowAll();
        Locator.Get<UIService>()?.HideAll(false);
        Locator.Get<SandboxTeleportService>()?.OnTeleportDone += OnTeleportDone;
        AtEnd(() => Locator.Get<SandboxTeleportService>()?.OnTeleportDone -= OnTeleportDone);
        m_IsTravelling = true;
        Travel();
    }

    private void Travel()
    {
        m_TeleportData.SourceObject = this;
        m_TeleportData.SetDestination(m_TeleportDestination.Position, m_TeleportDestination.Euler);
        (m_TeleportData.ShowLoadingScreen, m_TeleportData.HideLoadingScreen, m_TeleportData.HandleUI) = (true, true, false);
        Locator.Get<SandboxTeleportService>()?.Teleport(m_TeleportData);
    }

    private void OnTeleportDone() => OnEnd();
}
