using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Lets a resident greet a pup by its name once it has helped him.</summary>
public sealed class GreetFriendBehaviour : NPCBaseBehaviour
{
    /// <summary>Says hello.</summary>
    [Authored, Needed]
    private ZonePlayVOBehavior m_Greets;

    /// <summary>The lines for friends, one for each pup.</summary>
    [Authored]
    private string m_FriendVO = "";

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (Missions?.ProgressionManager.HasBeenHelped(GetCurrentNPCType) == true)
        {
            m_Greets.VoiceOverToPlay = m_FriendVO;
        }
    }
}
