using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Puts a part of the thing on the pup's head while the state lasts. Without a part the pup is bareheaded. Afterwards it wears what it wore before.</summary>
public sealed class WearHatBehaviour : WorldObjectBehavior
{
    [Authored, Needed]
    private Transform m_Hat;

    private CharacterHatController _wearer;

    // What it wore: a hat that was loaded for it, by its name, or one that belongs to something in the town.
    private string _loaded;
    private Transform _borrowed;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        _wearer = Pup?.GetCharacterController<CharacterHatController>();
        (_loaded, _borrowed) = (IfAlive(_wearer)?.HatAddressableID, IfAlive(_wearer)?.CustomHat);
        IfAlive(_wearer)?.AssignCustomHat(m_Hat);
    }

    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        if (IfAlive(_wearer) is { } wearer && wearer.CustomHat == m_Hat)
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
        (_wearer, _loaded, _borrowed) = (null, null, null);
    }
}
