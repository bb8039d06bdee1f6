using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Lets the dinosaur's vehicle fetch an arm, stretch it out or fold it in.</summary>
public class SaurinArmBehaviour : WorldObjectBehavior
{
    [Authored]
    protected bool m_DoLoad;

    [Authored]
    protected bool m_EndStateOnAnimEnd;

    /// <summary>Stretches it out as soon as it is there.</summary>
    [Authored]
    protected bool m_LaunchAfterLoad;

    [Authored]
    protected bool m_LaunchArm;

    [Authored]
    protected bool m_RetractArm;

    [Authored]
    protected SaurinArmController.ArmType m_ArmType = SaurinArmController.ArmType.None;

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (Pup is not { CharacterName: CharacterName.DINO_SAURIN } pup || pup.GetCharacterController<SaurinArmController>() is not { } arms)
        {
            return;
        }
        if (m_DoLoad && !m_LaunchAfterLoad)
        {
            arms.LoadArm(m_ArmType);
        }
        else if (m_DoLoad || m_LaunchArm)
        {
            arms.LaunchArm(m_ArmType, OnAnimaitonComplete, loadArm: m_DoLoad);
        }
        else if (m_RetractArm)
        {
            arms.RetractArm(m_ArmType, OnAnimaitonComplete);
        }
    }

    private void OnAnimaitonComplete() => EndStateIf(m_EndStateOnAnimEnd);
}
