using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Racing;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Shows a part of the display for racers; some parts only while there is ground below.</summary>
public sealed class RacingUIBehaviour : UIBehaviour
{
    [Authored]
    private bool m_ShowInAutopilot = true;

    public override void ShowUI()
    {
        if (m_ShowInAutopilot || Locator.Get<CharacterService>()?.CurrentCharacter?.GetCharacterController<CharacterRaceController>() is not { } racer || racer.CurrentStateID != eTrackMovementStateID.AUTOPILOT)
        {
            base.ShowUI();
        }
    }
}
