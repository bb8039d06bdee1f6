using ZARQ.Audio;

namespace ZARQ.Characters;

/// <summary>Throws a net.</summary>
public sealed class CharacterNettingController : ShootingObjectController
{
    protected override void PlayVO()
    {
    }

    protected override void PlayLaunchSFX() => SFX.Play("ZARQ_Spec_LauncherUse");
}
