using Engine.Objects;
using ZARQ.Characters;
using ZARQ.EditorTools;

namespace ZARQ.WorldObjects;

/// <summary>Throws the pup off the thing it was riding on.</summary>
public class EjectCharacterBehavior : WorldObjectBehavior, IValidator
{
    [Authored]
    protected string m_EndCharacterState = nameof(eCharacterStateID.IDLE);

    [Authored]
    protected BoostPadBehaviour m_BoostPadBehavior;

    [Authored]
    protected float m_NormalSpeed = 1;

    public void Validate(bool verbose)
    {
    }

    public object GetValue(string key) => null;
}
