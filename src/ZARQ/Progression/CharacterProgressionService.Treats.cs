using Engine.Drawing;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.Progression;

/// <summary>What deeds are worth, how treats look, and how the tutorial steers them.</summary>
public partial class CharacterProgressionService
{
    public const float SUPER_TREAT_SPAWN_CHANCE = 0;

    public const string REGULAR_TREAT_GROUP_ID = "RegularTreat";
    public const string SUPER_TREAT_GROUP_ID = "SuperTreat";

    public const string SHADER_BRIGHTNESS_KEY = "_Brightness";
    public const float SUPER_TREAT_BRIGHTNESS = 1;
    public const string SHADER_AMBIENT_INFLUENCE_KEY = "_AmbientInfluence";
    public const float SUPER_TREAT_AMBIENT_INFLUENCE = 0;
    public const float TreatAmbienceInfluence = 0;

    public const int DORVO_FTUX_FINAL_UNLOCK_INDEX = 2;
    public const int LIRRA_FTUX_FINAL_UNLOCK_INDEX = 0;

    public const string HERO_MISSION_TREATS_CONFIG_KEY = "HeroMissionTreats";
    public const string CHARACTER_MISSION_TREATS_CONFIG_KEY = "CharacterMissionTreats";
    public const string SINGLE_GOAL_ACTIVITY_TREATS_CONFIG_KEY = "SingleGoalActivityTreats";
    public const string MULTI_GOAL_ACTIVITY_TREATS_CONFIG_KEY = "MultiGoalActivityTreats";
    public const string CREATIVE_ACTIVITY_TREATS_CONFIG_KEY = "CreativeActivityTreats";
    public const string CLOSE_FIXABLE_ACTIVITY_TREATS_CONFIG_KEY = "CloseFixableActivityTreats";
    public const string HIGHSCORE_1_STAR_TREATS_CONFIG_KEY = "Highscore1StarTreats";
    public const string HIGHSCORE_2_STAR_TREATS_CONFIG_KEY = "Highscore2StarTreats";
    public const string HIGHSCORE_3_STAR_TREATS_CONFIG_KEY = "Highscore3StarTreats";

    /// <summary>What the two shared treat materials are made of.</summary>
    [Authored]
    protected Material m_TreatMaterial;

    public bool SpawnSuperTreatEnabled { get; set; } = true;

    /// <summary>Treats can be collected from twice as far.</summary>
    public bool DoubleTreatRadius { get; set; }

    public bool CanSpawnTreats => true;

    /// <summary>0 or more replaces what a hero mission pays.</summary>
    public int HeroMissionPayoffTreatOverride { get; set; } = -1;

    public Material RegularTreatMaterial => null;

    public Material SuperTreatMaterial => null;

    /// <summary>What locked things are drawn with.</summary>
    public Material LockedHologramMaterial => null;

    public int SingleGoalPayoffTreatCount() => 0;

    public int MultiGoalPayoffTreatCount() => 0;

    public int NPCMissionPayoffTreatCount() => 0;

    public int CreativePayoffTreatCount() => 0;

    public int CloseFixablePayoffTreatCount() => 0;

    public int HeroMissionPayoffCount() => 0;

    public int HighscorePayoffTreatCount(float score) => 0;

    /// <summary>Asked once for each treat before it appears.</summary>
    public bool CanSpawnSuperTreat() => false;

    public void OnTreatLoaded(MeshRenderer renderer)
    {
    }

    public void SetTreatColor(CharacterName character)
    {
    }

    /// <summary>Lets that many treats complete the next prize.</summary>
    public void SetTreatValueToUnlockNextItem(int numberOfTreats, int unlockIndex, bool usingUncollectedTreats)
    {
    }

    /// <summary>Unlocks a pup's items up to this one.</summary>
    public void SetPrizeIndex(int prizeIndex, CharacterName character)
    {
    }

    public void RefreshLinearProgression()
    {
    }

    public void SetTreatSpawnEnabled(bool enabled)
    {
    }

    /// <summary>For developers.</summary>
    public static void UnlockAllItems()
    {
    }

    /// <summary>For developers.</summary>
    public void UnlockNextPrize()
    {
    }

    /// <summary>For developers.</summary>
    public void SetTreatsOneOffNextPrize()
    {
    }
}
