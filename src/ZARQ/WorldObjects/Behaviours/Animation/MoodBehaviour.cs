using Engine.Objects;
using Roded.Animation.Overrides;

namespace ZARQ.WorldObjects;

/// <summary>Lets a figure move in another mood while a state lasts. Without a mood it ends the one that a state has left on.</summary>
public sealed class MoodBehaviour : WorldObjectBehavior
{
    /// <summary>Replaces some clips of the animator.</summary>
    [Authored]
    private AnimatorClipOverrides m_Clips;

    [Authored]
    private AnimatorClipOverridesAssetReference m_Mood = new();

    /// <summary>Replaces the whole animator.</summary>
    [Authored]
    private AnimatorControllerOverrides m_Moves;

    [Authored]
    private AnimatorControllerReference m_MovesMood = new();

    /// <summary>The mood stays after the state has ended, until there is another one.</summary>
    [Authored]
    private bool m_Lasts;

    protected internal override bool NeedsUpdates => false;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        TakeOff();
        if (!m_Lasts)
        {
            AtEnd(TakeOff);
        }
        if (Alive(m_Clips) && m_Mood.IsKeyValid)
        {
            m_Clips.PushOverrides(m_Mood);
        }
        if (Alive(m_Moves) && m_MovesMood.IsKeyValid)
        {
            m_Moves.PushOverrides(m_MovesMood);
        }
    }

    private void TakeOff()
    {
        IfAlive(m_Clips)?.Clear();
        IfAlive(m_Moves)?.Clear();
    }
}
