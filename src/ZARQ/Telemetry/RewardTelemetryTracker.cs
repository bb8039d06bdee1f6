using System;
using System.Collections.Generic;
using System.Linq;
using Roded.Analytics;
using ZARQ.Characters;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.Worlds;
using static ZARQ.Telemetry.TelemetryCustomUserPropertiesHandler;

namespace ZARQ.Telemetry;

/// <summary>Keeps the facts about prizes that were won: by each pup, in each world, and the one before the latest.</summary>
public sealed class RewardTelemetryTracker : TelemetryTracker
{
    public const string CURRENT_REWARD_CHARACTER_SAVE_KEY = "Telemetry.CurrentRewardCharacter";
    public const string CURRENT_UNLOCK_LEVEL_SAVE_KEY = "Telemetry.CurrentUnlockLevel";

    private const string Nothing = "n/a";

    // A pup counts for the first of these that it belongs to.
    private static readonly (World World, eCustomUserProperties Count)[] s_worlds =
    [
        (World.HARBOR_VALE, eCustomUserProperties.TOTAL_NB_REWARDS_UNLOCKED_HVL), (World.SAUR_VALE, eCustomUserProperties.TOTAL_NB_REWARDS_UNLOCKED_DINO),
        (World.BRUMBO, eCustomUserProperties.TOTAL_NB_REWARDS_UNLOCKED_MOTO), (World.VALDRO_PUPS, eCustomUserProperties.TOTAL_NB_REWARDS_UNLOCKED_VALDRO),
    ];

    private CharacterName m_CurrentRewardCharacter;

    /// <summary>The last prize's place in its pup's list, counted from 1.</summary>
    private int m_CurrentUnlockLevel;

    public override void SandboxStartGame()
    {
        m_CurrentRewardCharacter = (CharacterName)TelemetryMemory.Load(CURRENT_REWARD_CHARACTER_SAVE_KEY, 0);
        m_CurrentUnlockLevel = TelemetryMemory.Load(CURRENT_UNLOCK_LEVEL_SAVE_KEY, 0);
        GameEventDispatcher.AddEventHandler<RewardReceivedGameEvent>(OnRewardReceived);
        UpdateUserProperties();
        if (m_CurrentRewardCharacter == CharacterName.NONE)
        {
            Set(eCustomUserProperties.PREVIOUS_REWARD_CHARACTER, nameof(CharacterName.NONE));
            Set(eCustomUserProperties.PREVIOUS_REWARD_NAME, nameof(CharacterName.NONE));
            Set(eCustomUserProperties.PREVIOUS_REWARD_POSITION, 0);
        }
    }

    public override void SandboxStopGame() => GameEventDispatcher.RemoveEventHandler<RewardReceivedGameEvent>(OnRewardReceived);

    private static CharacterItemProgression GetCharacterItemProgression(CharacterName character)
        => Locator.Get<CharacterProgressionService>()?.GetItemProgressionByCharacter(character);

    private static void Set(eCustomUserProperties property, int value, CharacterName character = CharacterName.NONE) => SetPropertyValue(property, value, character);

    private static void Set(eCustomUserProperties property, string value, CharacterName character = CharacterName.NONE) => SetPropertyValue(property, value, character);

    private static int PercentOf(int count, int all) => all > 0 ? (int)MathF.Ceiling(count * 100f / all) : 0;

    private static void UpdateUserProperties()
    {
        var counts = new int[s_worlds.Length];
        var (all, unlocked, possible) = ("", 0, 0);
        foreach (var pup in GameConstants.Characters[GameConstants.AvailableCharactersKey])
        {
            var progression = GetCharacterItemProgression(pup);
            if (!Alive(progression) || progression.GetNumRewards(pup) is not (> 0 and var rewards))
            {
                continue;
            }
            List<string> names = progression.GetUnlockedRewardNames(pup) ?? [];
            var list = names.Aggregate("", Append);
            if (names.Count > 0)
            {
                all = Append(all, list);
                if (Array.FindIndex(s_worlds, entry => GameConstants.IsFromWorld(pup, entry.World)) is >= 0 and var world)
                {
                    counts[world] += names.Count;
                }
            }
            Set(eCustomUserProperties.LIST_REWARDS_UNLOCKED_CHARACTERNAME, names.Count > 0 ? list : Nothing, pup);
            Set(eCustomUserProperties.NB_REWARDS_UNLOCKED_CHARACTERNAME, names.Count, pup);
            Set(eCustomUserProperties.REWARD_PROGRESSION_CHARACTERNAME, PercentOf(names.Count, rewards), pup);
            unlocked += names.Count;
            possible += rewards;
        }
        Set(eCustomUserProperties.LIST_REWARDS_UNLOCKED, unlocked > 0 ? all : Nothing);
        Set(eCustomUserProperties.TOTAL_NB_REWARDS_UNLOCKED, unlocked);
        for (var i = 0; i < s_worlds.Length; i++)
        {
            Set(s_worlds[i].Count, counts[i]);
        }
        Set(eCustomUserProperties.TOTAL_POSSIBLE_WINNABLE_REWARDS, possible);
        Set(eCustomUserProperties.PERCENT_REWARDS_WON, PercentOf(unlocked, possible));
    }

    private void OnRewardReceived(RewardReceivedGameEvent reward)
    {
        var pup = Locator.Get<CharacterService>()?.CurrentCharacter?.CharacterName ?? CharacterName.NONE;
        var progression = GetCharacterItemProgression(pup);
        TellPrevious(progression);
        m_CurrentRewardCharacter = pup;
        m_CurrentUnlockLevel = reward.IsSuperTreat ? (IfAlive(progression)?.GetNumRewards(pup) ?? 0) + 1 : Locator.Get<CharacterProgressionService>()?.GetUnlockStatus(pup) ?? 0;
        TelemetryMemory.Save(CURRENT_REWARD_CHARACTER_SAVE_KEY, (int)m_CurrentRewardCharacter);
        TelemetryMemory.Save(CURRENT_UNLOCK_LEVEL_SAVE_KEY, m_CurrentUnlockLevel);
        UpdateUserProperties();
    }

    private void TellPrevious(CharacterItemProgression progression)
    {
        if (m_CurrentRewardCharacter == CharacterName.NONE || m_CurrentUnlockLevel <= 0)
        {
            return;
        }
        Set(eCustomUserProperties.PREVIOUS_REWARD_CHARACTER, m_CurrentRewardCharacter.ToString());
        Set(eCustomUserProperties.PREVIOUS_REWARD_POSITION, m_CurrentUnlockLevel);
        if (Alive(progression))
        {
            var name = progression.GetNumRewards(m_CurrentRewardCharacter) < m_CurrentUnlockLevel
                ? "Super Treat" : progression.GetRewardName(m_CurrentRewardCharacter, m_CurrentUnlockLevel - 1);
            if (!string.IsNullOrEmpty(name))
            {
                Set(eCustomUserProperties.PREVIOUS_REWARD_NAME, name);
            }
        }
    }
}
