using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>A stand with a bar that shows how full it is. After each thing it goes on to a state of its own.</summary>
public class ScoreboardFruitStandBehaviour : FruitStandBehaviour
{
    [Authored]
    protected bool m_ShowUIOnActivate = true;

    [Authored]
    protected bool m_SendStartedEventOnActivate = true;

    /// <summary>Dots of the bar.</summary>
    [Authored]
    protected int m_MaxSections = 3;

    [Authored]
    protected string m_IconSprite = "";

    /// <summary>The state after each thing but the last.</summary>
    [Authored]
    protected WorldObjectState m_IntermediatePayoffState;

    private readonly DeliveryBar m_Bar;

    public ScoreboardFruitStandBehaviour() => m_Bar = new DeliveryBar(this);

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_Bar.Initialize();
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (m_SendStartedEventOnActivate)
        {
            m_Bar.ReportStart();
        }
        if (m_ShowUIOnActivate)
        {
            SetupUI();
        }
    }

    public void SetupUI() => m_Bar.Show(m_MaxSections, m_IconSprite);

    public void HideUI() => m_Bar.Hide();

    /// <summary>The pup goes before it is full.</summary>
    public void OnAreaExit() => m_Bar.ReportEnd(isComplete: false);

    /// <summary>The stand is empty again.</summary>
    public virtual void ResetActivity() => FreeSlots();

    protected override void OnCorrectItemFound(LostItemController item, Character character) => TakeForBar(item, character, m_Bar, m_IntermediatePayoffState);

    protected override void OnItemReachedReceiver(LostItemController item)
    {
        base.OnItemReachedReceiver(item);
        m_Bar.Fill();
    }
}

/// <inheritdoc cref="DeliveryBar.ShowBehaviour"/>
public sealed class ScoreboardFruitStandShowCounterBehaviour : DeliveryBar.ShowBehaviour
{
    [Authored, Needed]
    private ScoreboardFruitStandBehaviour m_ScoreboardFruitStandBehaviour;

    protected override void ShowBar() => m_ScoreboardFruitStandBehaviour.SetupUI();

    protected override void HideBar() => m_ScoreboardFruitStandBehaviour.HideUI();
}

/// <summary>Removes the things from a stand.</summary>
public sealed class ResetScoreboardFruitStandBehaviour : WorldObjectBehavior
{
    [Authored, Needed]
    private ScoreboardFruitStandBehaviour m_ScoreboardFruitStandBehaviour;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        m_ScoreboardFruitStandBehaviour.ResetActivity();
    }
}

/// <summary>Tells a stand that the pup has left it.</summary>
public sealed class ScoreboardFruitStandAreaExitBehaviour : WorldObjectBehavior
{
    [Authored, Needed]
    private ScoreboardFruitStandBehaviour m_ScoreboardFruitStandBehaviour;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        m_ScoreboardFruitStandBehaviour.OnAreaExit();
    }
}
