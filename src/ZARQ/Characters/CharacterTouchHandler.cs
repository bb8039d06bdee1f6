using ZARQ.Touches;

namespace ZARQ.Characters;

/// <summary>Hands the touches on a pup to the form that was touched.</summary>
public class CharacterTouchHandler : BaseTouchHandler
{
    protected Character m_Character;

    public void Initialize(Character character)
    {
    }
}
