using Engine.Objects;

namespace ZARQ.UI;

/// <summary>A sound for on, and one for off.</summary>
public class SFXToggleButtonEffect : ToggleButtonEffect
{
    [Authored]
    protected string m_ToggledOnSound = "ZARQ_UI_ToggleOn";

    [Authored]
    protected string m_ToggledOffSound = "ZARQ_UI_ToggleOff";

    protected override void OnToggleChanged(bool isToggledOn)
    {
    }
}
