using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>A bridge of logs with a bar that shows how many are there.</summary>
public class MotoLogBridgeReceiveItemBehaviour : LogBridgeReceiveItemBehaviour
{
    private const int MAX_SECTIONS = 3;

    private readonly DeliveryBar m_Bar;

    public MotoLogBridgeReceiveItemBehaviour() => m_Bar = new DeliveryBar(this);

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_Bar.Initialize();
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        SetupLogBridgeUI();
        m_Bar.ReportStart();
    }

    public void SetupLogBridgeUI() => m_Bar.Show(MAX_SECTIONS, "Minigame_LogBridge");

    public void HideLogBridgeUI() => m_Bar.Hide();

    /// <summary>The pup goes before it is whole.</summary>
    public void OnAreaExit() => m_Bar.ReportEnd(isComplete: false);

    protected override void DoReleaseObjectWithoutDrop(Character character)
        => ReleaseObjectWithTelemetry(character, TreatPayoffBehaviour.GetTreatToReward(IfAlive(m_PayoffBehaviour)?.RewardValueType ?? eRewardValueType.NONE, 1));

    protected override void OnCorrectItemFound(LostItemController item, Character character)
    {
        TakeForBar(item, character, m_Bar, m_IntermediatePayoffState);
        Keep(item);
    }

    protected override void OnItemReachedReceiver(LostItemController item)
    {
        base.OnItemReachedReceiver(item);
        m_Bar.Fill();
    }
}

/// <summary>Tells a bridge that the pup has left it.</summary>
public sealed class MotoLogBridgeAreaExitBehaviour : WorldObjectBehavior
{
    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        CurrentWorldObject?.GetBehaviour<MotoLogBridgeReceiveItemBehaviour>()?.OnAreaExit();
    }
}

/// <inheritdoc cref="DeliveryBar.ShowBehaviour"/>
public sealed class MotoLogBridgeShowCounterBehaviour : DeliveryBar.ShowBehaviour
{
    [Authored, Needed]
    private MotoLogBridgeReceiveItemBehaviour m_LogBridgeReceiveItemBehaviour;

    protected override void ShowBar() => m_LogBridgeReceiveItemBehaviour.SetupLogBridgeUI();

    protected override void HideBar() => m_LogBridgeReceiveItemBehaviour.HideLogBridgeUI();
}
