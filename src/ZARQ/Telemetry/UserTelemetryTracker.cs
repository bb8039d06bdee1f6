/*
 * Writes the number of unlocked characters and their percentage of the available ones to two
 * custom user properties on each SandboxStartGame call, and sets neither when there is no
 * CharacterService.
 */
using System;
using ZARQ.Characters;
using ZARQ.Services;
using static ZARQ.Telemetry.TelemetryCustomUserPropertiesHandler;

namespace ZARQ.Telemetry;

/// <summary>Keeps the facts about how many pups there are to play with.</summary>
public sealed class UserTelemetryTracker : TelemetryTracker
{
    public override void SandboxStartGame()
    {
        if (Locator.Get<CharacterService>() is not { } pups)
        {
            return;
        }
        var (count, all) = (pups.GetUnlockedCharacterCount(), pups.GetAllAvailableCharactersCount());
        SetPropertyValue(eCustomUserProperties.NB_CHARACTERS_UNLOCKED, count, CharacterName.NONE);
        SetPropertyValue(eCustomUserProperties.PERCENT_CHARACTERS_UNLOCKED, GetPercent(count, all), CharacterName.NONE);
    }

    /// <summary>
    /// 1 of 8 is 12.5 and rounds to the even 12; a total of 0 gives 0.
    /// </summary>
    internal static int GetPercent(int count, int all) => all > 0 ? (int)MathF.Round((float)count / all * 100, MidpointRounding.ToEven) : 0;
}
