using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Sends the pup to a place.</summary>
public class CharacterMoveToBehaviour : WorldObjectBehavior
{
    [Authored]
    protected Transform m_MoveToPosition;
}
