using Engine.Objects;
using Roded.Audio;

namespace ZARQ.UI;

/// <summary>A sound for on, and one for off.</summary>
public class SFXToggleButtonEffect : ToggleButtonEffect
{
    [Authored]
    private string m_ToggledOnSound = "ZARQ_UI_ToggleOn";

    [Authored]
    private string m_ToggledOffSound = "ZARQ_UI_ToggleOff";

    protected override void OnToggleChanged(bool isToggledOn) => AudioManager.Instance?.PlayUISFX(isToggledOn ? m_ToggledOnSound : m_ToggledOffSound);
}
