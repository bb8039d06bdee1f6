using System.Collections.Generic;
using Engine.Objects;
using ZARQ.NPC;
using ZARQ.Services;
using ZARQ.Utilities;

namespace ZARQ.UI;

/// <summary>Places at the edge of the screen for missions that wait. Now and then one of them wiggles, in turn.</summary>
public class MissionSlotsUIHandler : UIHandler
{
    [Authored, Needed]
    private HeroModeData m_HeroModeData;

    [Authored]
    private List<Transform> m_MissionSlotAnchors = [];

    private readonly List<MissionSlot> m_MissionSlots = [];
    private readonly List<MissionSlot> m_TempList = [];
    private readonly ManualUpdateTimer m_IdleHintTimer = new(0) { IsHandlingPauseManager = true };
    private IMissionSlotRequester m_PreviousHintRequester;

    /// <summary>A control that can stand in a slot.</summary>
    public interface IMissionSlotRequester
    {
        /// <summary>His place is there now.</summary>
        void OnSlotOrderChanged(Transform newSlotAnchor);

        bool CanTriggerHint();

        void TriggerHint();
    }

    public override void Initialize(UIService uiService)
    {
        base.Initialize(uiService);
        m_MissionSlots.Clear();
        m_MissionSlots.AddRange(m_MissionSlotAnchors.ConvertAll(static anchor => new MissionSlot { m_SlotAnchor = anchor }));
        m_IdleHintTimer.OnDone = OnIdleHintTimerDone;
    }

    public override void Dispose()
    {
        base.Dispose();
        m_MissionSlots.Clear();
        m_IdleHintTimer.OnDone = null;
        m_IdleHintTimer.Stop();
        m_PreviousHintRequester = null;
    }

    public override void UpdateHandler(float deltaTime)
    {
        base.UpdateHandler(deltaTime);
        m_IdleHintTimer.UpdateTimer(deltaTime);
    }

    /// <summary>Gives a control the first free slot, or the one that it has already; null when all are taken.</summary>
    [AliveOrNull]
    public Transform RequestSlot(IMissionSlotRequester requester)
    {
        if ((m_MissionSlots.Find(slot => slot.m_Requester == requester) ?? m_MissionSlots.Find(static slot => slot.m_SlotIsAvailable)) is not { } slot)
        {
            return null;
        }
        (slot.m_Requester, slot.m_SlotIsAvailable) = (requester, false);
        if (m_IdleHintTimer is not { IsStarted: true, IsDone: false })
        {
            m_IdleHintTimer.Start(m_HeroModeData.DockedHintFrequency);
        }
        return slot.m_SlotAnchor;
    }

    /// <summary>The others move up.</summary>
    public void ReleaseSlot(IMissionSlotRequester requester)
    {
        if (m_MissionSlots.Find(slot => slot.m_Requester == requester) is { } slot)
        {
            slot.Free();
            ReorderList();
        }
        if (m_MissionSlots.TrueForAll(static slot => slot.m_SlotIsAvailable))
        {
            m_IdleHintTimer.Stop();
        }
    }

    private void ReorderList()
    {
        m_TempList.AddRange(m_MissionSlots.FindAll(static slot => !slot.m_SlotIsAvailable));
        for (var i = 0; i < m_MissionSlots.Count; i++)
        {
            var slot = m_MissionSlots[i];
            if (i < m_TempList.Count)
            {
                (slot.m_Requester, slot.m_SlotIsAvailable) = (m_TempList[i].m_Requester, false);
                slot.m_Requester.OnSlotOrderChanged(slot.m_SlotAnchor);
            }
            else
            {
                slot.Free();
            }
        }
        m_TempList.Clear();
    }

    private void OnIdleHintTimerDone()
    {
        m_IdleHintTimer.Start(m_HeroModeData.DockedHintFrequency);
        m_TempList.AddRange(m_MissionSlots.FindAll(static slot => !slot.m_SlotIsAvailable && slot.m_Requester.CanTriggerHint()));
        if ((m_TempList.Count == 1 ? m_TempList[0] : m_TempList.Find(slot => slot.m_Requester != m_PreviousHintRequester)) is { } next)
        {
            m_PreviousHintRequester = next.m_Requester;
            next.m_Requester.TriggerHint();
        }
        m_TempList.Clear();
    }

    private sealed class MissionSlot
    {
        public Transform m_SlotAnchor;
        public bool m_SlotIsAvailable = true;
        public IMissionSlotRequester m_Requester;

        public void Free() => (m_Requester, m_SlotIsAvailable) = (null, true);
    }
}
