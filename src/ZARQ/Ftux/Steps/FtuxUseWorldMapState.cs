using Engine.Objects;
using ZARQ.GameScene;
using ZARQ.NPC;
using ZARQ.Services;
using ZARQ.UI;

namespace ZARQ.Ftux;

/// <summary>Xelto looks out of the new button. A touch on it opens the globe, which leads to him.</summary>
public sealed class FtuxUseWorldMapState : FtuxState
{
    private bool m_IsGlobeOpen;

    protected override string Task => m_IsGlobeOpen ? eVoiceOverData.FTUX_CALLPAD_TAP_ON_XELTO_HINT : eVoiceOverData.FTUX_CALLPAD_TAP_ON_CALLPAD_HINT;

    [AliveOrNull]
    private static WorldMapUIHandler Map => IfAlive(Display(eUIHandlerType.WORLD_MAP) as WorldMapUIHandler);

    public override void OnBegin()
    {
        base.OnBegin();
        m_IsGlobeOpen = false;
        Display(eUIHandlerType.TREAT_COUNTER)?.Hide(false);
        Display(eUIHandlerType.DARKEN_BACKGROUND)?.Show(false);
        SetTouches(true);
        if (Map is not { } map)
        {
            OnEnd();
            return;
        }
        Allow(map.UIButton?.TouchHandler);
        map.UIButtonFired += OnButtonFired;
        AtEnd(() => Map?.UIButtonFired -= OnButtonFired);
        PlayHandHint(map.DefaultAnchor, HINT_TIMER_DURATION, isWorldPosition: false);
        map.ShowNPCCaller(eNPCType.XELTO, startHideTimer: false);
        VOController.PlayVoiceOverQueuedOnce(eVoiceOverData.FTUX_CALLPAD_TAP_ON_CALLPAD_HINT);
    }

    protected override void OnHandHintTimerDone()
    {
        base.OnHandHintTimerDone();
        VOController.TryPlayVoiceOver(eVoiceOverData.FTUX_CALLPAD_TAP_ON_CALLPAD_HINT);
    }

    private void OnButtonFired(UIHandler button)
    {
        Map?.UIButtonFired -= OnButtonFired;
        m_IsGlobeOpen = true;
        StopHandHintTimer();
        AllowAll();
        Display(eUIHandlerType.DARKEN_BACKGROUND)?.Hide(false);
        Locator.Get<SandboxTeleportService>()?.OnTeleportDone += OnTeleportDone;
        AtEnd(() => Locator.Get<SandboxTeleportService>()?.OnTeleportDone -= OnTeleportDone);
    }

    private void OnTeleportDone() => OnEnd();
}
