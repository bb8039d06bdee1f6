using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.Minigames.DUVK;

/// <summary>One thing that Pelko can be doing on the river.</summary>
public abstract class PelkoBaseState : CharacterState
{
    [AliveOrNull]
    public PelkoContextDUVK PelkoContext => CurrentCharacterContext as PelkoContextDUVK;
}
