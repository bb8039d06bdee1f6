using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Puts a part of the thing on the pup's head while the state lasts. Without a part the pup is bareheaded. Afterwards it wears what it wore before.</summary>
public sealed class WearHatBehaviour : WorldObjectBehavior
{
    [Authored, Needed]
    private Transform m_Hat;

    // What it wore: a hat that was loaded for it, by its name, or one that belongs to something in the town.
    private string _loaded;
    private Transform _borrowed;

    // On its head, also if it has changed its form meanwhile.
    [AliveOrNull]
    private CharacterHatController Wearer => IfAlive(m_Hat)?.GetComponentInParent<Character>(includeInactive: true)?.GetCharacterController<CharacterHatController>();

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (Pup?.GetCharacterController<CharacterHatController>() is { } head)
        {
            (_loaded, _borrowed) = (head.HatAddressableID, head.LayAside());
            head.AssignCustomHat(m_Hat);
        }
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        if (Wearer is { } wearer && wearer.CustomHat == m_Hat)
        {
            wearer.ResetCustomHat();
            if (!string.IsNullOrEmpty(_loaded))
            {
                wearer.EquipWithDynamicHat(_loaded);
            }
            else if (Alive(_borrowed))
            {
                _borrowed.SceneObject.SetActive(true);
                wearer.AssignCustomHat(_borrowed);
            }
        }
        (_loaded, _borrowed) = (null, null);
    }
}
