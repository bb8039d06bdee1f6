using System.Collections.Generic;
using Engine.Objects;
using Roded.Flow;
using ZARQ.Flow;
using ZARQ.Minigames.TreatReward;

namespace ZARQ.WorldObjects;

/// <summary>Lets the pup eat a treat in a close-up, and ends the state after that.</summary>
public class TRActivityBehaviour : WorldObjectBehavior
{
    [Authored]
    protected TRTreatVisual m_TRTreatVisual;

    [Authored]
    protected bool m_ForceEndStateOnReturnedFromPopup = true;

    [Authored]
    protected bool m_ReActivateTRTreatVisualOnReturned = true;

    /// <summary>A copy replaces the treat while the pup eats it on its own screen.</summary>
    [Authored]
    protected bool m_CreateTreatVisualCloneDuringPopup;

    public const string TREAT_VISUAL_PARAM = "TR_TREAT_VISUAL";
    public const string ACTIVITY_BEHAVIOUR_PARAM = "TREAT_REWARD_ACTIVITY_BEHAVIOUR";

    private SceneObject m_Clone;

    [AliveOrNull]
    protected SceneObject Clone => m_Clone;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        var parameters = new Dictionary<string, object> { [ACTIVITY_BEHAVIOUR_PARAM] = this };
        if (Alive(m_TRTreatVisual))
        {
            parameters[TREAT_VISUAL_PARAM] = m_TRTreatVisual;
            if (m_CreateTreatVisualCloneDuringPopup)
            {
                m_Clone = Instantiate(m_TRTreatVisual.SceneObject, m_TRTreatVisual.Transform.Parent);
            }
        }
        FlowManager.Instance.TriggerAction(FlowConstants.FlowActions.GO_TO_TREAT_REWARD, parameters, null, LoadMode.Additive);
    }

    public override void Dispose()
    {
        base.Dispose();
        Destroy(m_Clone);
    }

    public virtual void OnReturnedFromTreatPopup()
    {
        if (m_ReActivateTRTreatVisualOnReturned)
        {
            IfAlive(m_TRTreatVisual)?.SceneObject.SetActive(true);
        }
        Destroy(m_Clone);
        EndStateIf(m_ForceEndStateOnReturnedFromPopup);
    }
}
