using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.VFX;

namespace ZARQ.Shots;

/// <summary>Hides a thing as long as it would stand before the pup's face.</summary>
public sealed class LeavesFaceFree : SceneComponent
{
    // In metres beside the line of sight to the pup: within the first the thing hides the pup and goes, outside the second it comes back.
    private const float HidesWithin = 0.9f;
    private const float ShowsBeyond = 1.3f;

    /// <summary>The object below this one that is hidden.</summary>
    [Authored, Needed]
    private SceneObject m_Looks;

    protected override void OnFrame()
    {
        if (Locator.Get<SandboxCameraService>()?.MainCamera is { } camera && Locator.Get<CharacterService>()?.CurrentCharacter is { LookAtAnchor: { } seen })
        {
            m_Looks.SetActive(!OcclusionHandler.IsBetween(camera.Transform.Position, seen.Position, m_Looks.Transform.Position, m_Looks.ActiveSelf ? HidesWithin : ShowsBeyond));
        }
    }
}
