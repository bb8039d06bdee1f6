using Engine.Objects;

namespace ZARQ.Characters.Animation;

/// <summary>Tells how fast the pup goes, 1 at its usual speed.</summary>
public class SpeedAnimUpdater : CharacterAnimationUpdater
{
    [Authored]
    protected string _speedParameter = "NormalizedSpeed";

    public override void UpdateAnimation(float deltaTime)
    {
    }
}
