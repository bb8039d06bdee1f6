using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Puts a part of the thing on the pup's head while the state lasts. Without a part the pup is bareheaded.</summary>
public sealed class WearHatBehaviour : WorldObjectBehavior
{
    [Authored, Needed]
    private Transform m_Hat;

    private CharacterHatController _wearer;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        _wearer = Pup?.GetCharacterController<CharacterHatController>();
        IfAlive(_wearer)?.AssignCustomHat(m_Hat);
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        if (IfAlive(_wearer) is { } wearer && wearer.CustomHat == m_Hat)
        {
            wearer.ResetCustomHat();
        }
        _wearer = null;
    }
}
