using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>Gives a pup the collar of the world it is in.</summary>
public class CharacterCostumeController : BaseCharacterController
{
    [Authored]
    protected int m_MaterialIndex;

    [Authored]
    protected string m_NakedPupRendererName = "HR_Pup_Body";
}
