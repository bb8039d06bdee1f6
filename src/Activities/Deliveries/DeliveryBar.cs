using Roded.Flow;
using ZARQ.Flow;
using ZARQ.Services;
using ZARQ.UI;
using static ZARQ.Utilities.SandboxActivityGameEvent;

namespace ZARQ.WorldObjects;

/// <summary>The row of dots that shows how many things a stand has, and its telemetry.</summary>
public sealed class DeliveryBar(FruitStandBehaviour stand)
{
    /// <summary>Counts in reports, however many there are.</summary>
    private const int SECTIONS = 3;

    private MinigameUIHandler m_MinigameScoreboard;
    private TreatCounterUIHandler m_TreatCounter;

    private int PercentScore => (int)(stand.FilledSlots / (float)SECTIONS * 100);

    public void Initialize()
    {
        var display = Locator.Get<UIService>();
        m_MinigameScoreboard = IfAlive(display)?.GetUIHandler(eUIHandlerType.COUNTER) as MinigameUIHandler;
        m_TreatCounter = IfAlive(display)?.GetUIHandler(eUIHandlerType.TREAT_COUNTER) as TreatCounterUIHandler;
    }

    public void Show(int sections, string icon)
    {
        if (Alive(m_MinigameScoreboard))
        {
            m_MinigameScoreboard.SetTileCount(sections);
            m_MinigameScoreboard.FillDots(stand.FilledSlots);
            m_MinigameScoreboard.SetIconSprite(icon);
            m_MinigameScoreboard.Show(false);
        }
        if (Alive(m_TreatCounter) && !m_TreatCounter.IsHiding)
        {
            m_TreatCounter.Hide(false);
        }
    }

    public void Fill() => IfAlive(m_MinigameScoreboard)?.FillDots(stand.FilledSlots);

    public void Hide() => IfAlive(m_MinigameScoreboard)?.Hide(true);

    public void ReportStart() => SendEvent(stand.CurrentWorldObject?.WorldObjectData, eSandboxActivityStatus.STARTED, eCompleteDetail.NONE, popupEnabled: false, forceEnd: false, percentScore: 0);

    /// <param name="isComplete">Whether all things are there. Otherwise the pup has left before.</param>
    public void ReportEnd(bool isComplete)
    {
        var data = stand.CurrentWorldObject?.WorldObjectData;
        IfAlive(data)?.SetActivityCompleted(isComplete);
        SendEvent(data, eSandboxActivityStatus.ENDED, isComplete ? eCompleteDetail.NONE : eCompleteDetail.EXIT_AREA, popupEnabled: false, forceEnd: isComplete, PercentScore);
    }

    /// <summary>Shows or hides the bar of a stand, and keeps it there when the rest of the display comes back.</summary>
    public abstract class ShowBehaviour : SelfTriggeringBehavior
    {
        // A town that is just being opened has no view yet.
        private static bool IsInTown => FlowManager.Existing?.CurrentView?.Key is null or FlowConstants.FlowScenes.SANDBOX;

        public override void OnOutsideZone(Zones.ZoneDetectionCasterController caster)
        {
            base.OnOutsideZone(caster);
            if (caster.CanTrigger)
            {
                StopListening();
            }
        }

        public override void TriggerBehavior()
        {
            base.TriggerBehavior();
            // It comes with the town's display, when that comes back.
            if (IsInTown)
            {
                ShowBar();
            }
            else
            {
                HideBar();
            }
            Locator.Get<UIService>()?.OnShowDefaults += OnShowDefaults;
            AtEnd(StopListening);
        }

        protected abstract void ShowBar();

        protected abstract void HideBar();

        private void OnShowDefaults()
        {
            if (IsInTown)
            {
                ShowBar();
            }
        }

        private void StopListening() => Locator.Get<UIService>()?.OnShowDefaults -= OnShowDefaults;
    }
}
