using Engine.Objects;

namespace ZARQ.Characters.Animation;

/// <summary>Tells how fast the pup goes, 1 at its usual speed.</summary>
public class SpeedAnimUpdater : CharacterAnimationUpdater
{
    [Authored]
    private string _speedParameter = "NormalizedSpeed";

    private CharacterSpeedController _speedController;

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        _speedController = character.GetCharacterController<CharacterSpeedController>();
    }

    public override void Dispose()
    {
        base.Dispose();
        _speedController = null;
    }

    public override void UpdateAnimation(float deltaTime)
    {
        if (Alive(_speedController) && Alive(m_Animator))
        {
            var isMoving = eCharacterStateID.IsCharacterMoving(m_Character.CurrentStateID) || _speedController.FakeDefaultNormalizedSpeed;
            m_Animator.SetFloat(_speedParameter, isMoving ? _speedController.NormalizedSpeed : 0);
        }
    }
}
