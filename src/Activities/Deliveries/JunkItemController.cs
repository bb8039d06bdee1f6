using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Characters.Animation;
using ZARQ.GameScene;
using static ZARQ.WorldObjects.JunkSortingBinBehaviour;

namespace ZARQ.WorldObjects;

/// <summary>A piece of junk that belongs into a bin.</summary>
public class JunkItemController : WorldObjectBaseController
{
    [Authored]
    private eJunkType m_JunkType;

    [Authored]
    private SceneInstanceID m_InstanceId;

    [Authored]
    private WorldObjectContext m_Context;

    /// <summary>The state in which it flies into its bin.</summary>
    [Authored]
    private WorldObjectState m_SortingBinState;

    [Authored]
    private TreatPayoffBehaviour m_TreatPayoffBehaviour;

    // One of several steps may be worth nothing once all are done.
    [Authored]
    private bool _verifyProgression;

    [Authored]
    private WorldObjectProgressionController _progressionController;

    [Authored]
    private bool _treatRewardOnCompleteProgression = true;

    private JunkSortingBinBehaviour m_SortingBin;

    public eJunkType JunkType => m_JunkType;

    [AliveOrNull]
    public SceneInstanceID JunkID => m_InstanceId;

    /// <summary>On its way there.</summary>
    [AliveOrNull]
    public JunkSortingBinBehaviour SortingBin => m_SortingBin;

    private bool IsWorthATreat => !_verifyProgression || !Alive(_progressionController) || !_progressionController.IsProgressionComplete || _treatRewardOnCompleteProgression;

    public void GoToSortingBin(JunkSortingBinBehaviour bin)
    {
        m_SortingBin = bin;
        m_Context.SetState(m_SortingBinState);
    }

    public void OnSortingBinReached()
    {
        Pup?.GetCharacterController<CharacterAnimationController>()?.TriggerAnimationEvent(eAnimationEvent.CELEBRATE);
        SortingBin?.TriggerBehavior();
        m_SortingBin = null;
        if (IsWorthATreat)
        {
            IfAlive(m_TreatPayoffBehaviour)?.TriggerWithScore(1);
        }
        WorldObject?.GetController<ConsumableController>()?.SetToConsumed();
    }
}
