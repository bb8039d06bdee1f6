using System;
using Engine.Motion;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>Tamblo's ladder: it turns to somebody high up, grows while the player pushes, and Tamblo comes down in one of three ways.</summary>
public class TambloLadderController : BaseCharacterController
{
    // In metres: how far it is out when another piece of ladder shows.
    protected const float MOVE_TO_SHOW_EXT_1 = 0.103f;
    protected const float MOVE_TO_SHOW_EXT_2 = 1.106f;

    /// <summary>Seconds.</summary>
    protected const float DEFAULT_MOVEMENT_LADDER_DURATION = 1;

    protected const string TAMBLO_DESCENT_SEQUENCE_SAVE_KEY = "LadderDescentSequence";

    /// <summary>Seconds that the ladder goes on humming after its last move.</summary>
    protected const float LADDER_EXTEND_LOOPING_SFX_DURATION = 0.25f;

    /// <summary>Turns the ladder toward its target.</summary>
    [Authored]
    protected Transform m_LooktAtAnchor;

    /// <summary>Moves along its own z and takes the upper ladder with it.</summary>
    [Authored]
    protected Transform m_MoveAnchor;

    /// <summary>From here to the target is how long the ladder gets.</summary>
    [Authored]
    protected Transform m_MoveDistanceComparer;

    /// <summary>The ladder that moves; the other one only lies on the truck.</summary>
    [Authored]
    protected SceneObject m_DuplicatedLadderHierarchy;

    [Authored]
    protected SceneObject m_Extension1;

    [Authored]
    protected SceneObject m_Extension2;

    [Authored]
    protected Transform m_HoseAnchor;

    [Authored]
    protected TimelinePlayer m_HoseHideTimeline;

    [Authored]
    protected TimelinePlayer m_HoseShowTimeline;

    [Authored]
    protected TimelinePlayer m_TambloIntroTimeline;

    /// <summary>The Tamblo that climbs.</summary>
    [Authored]
    protected Transform m_TambloOnFootContainer;

    [Authored]
    protected Transform m_TambloOnFootIntroAnchor;

    [Authored]
    protected Transform m_DescentEndAnchor;

    [Authored]
    protected TimelinePlayer m_TambloOutroTimeline;

    [Authored]
    protected Transform m_TambloOnFootOutroAnchor;

    [Authored]
    protected SceneObject m_LadderHierarchyUnderMesh;

    public void Prepare(Transform target, Action onPrepareCompleted)
    {
    }

    /// <param name="ratio">0 to 1.</param>
    public void MoveTowardTarget(float ratio)
    {
    }

    public void PlayTambloDescentSequence(Action onDescentCompleted)
    {
    }

    public void Cancel()
    {
    }

    public void PlayJumpSFX()
    {
    }
}
