using Engine.Objects;
using ZARQ.Services;
using ZARQ.Services.Core;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>Shows the figure in the town when the player is back from dressing it.</summary>
public class DressupReturnBehaviour : WorldObjectBehavior
{
    // Seconds.
    private const float STATE_CHANGE_DELAY = 1;

    /// <summary>The state that follows if the figure wears anything new.</summary>
    [Authored, Needed]
    protected WorldObjectState m_PayoffState;

    [Authored, Needed]
    protected WorldObjectState m_SkipPayoffState;

    private readonly ManualUpdateTimer m_DelayTimer = new(STATE_CHANGE_DELAY);
    private BaseDressupController m_DressupController;

    public DressupReturnBehaviour() => Run(m_DelayTimer, OnDelayDone);

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_DressupController = CurrentWorldObject?.GetController<BaseDressupController>();
    }

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_DelayTimer.Start(STATE_CHANGE_DELAY);
    }

    private void OnDelayDone()
    {
        Locator.Get<LoadingScreenService>()?.HideLoadingScreen();
        DressupVisit.FreePup(m_DressupController);
        var isNew = m_DressupController.IsDecorationComplete && m_DressupController.IsActivityCompleted;
        m_DressupController.IsActivityCompleted &= !isNew;
        Context.SetState(isNew ? m_PayoffState : m_SkipPayoffState);
    }
}

/// <inheritdoc/>
public class SnowmanReturnBehaviour : DressupReturnBehaviour;
