using System.Collections.Generic;
using Engine.Assets;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.Worlds;

namespace ZARQ.Progression;

/// <summary>Remembers who beat whom in the stadium, and who comes next.</summary>
public class TrophyProgressionService : SerializedService
{
    public const string STADIUM_TROPHY_STATE_FORMAT = "tag_{0}";
    public const string WIN_SAVE_KEY_FORMAT = "StadiumTrophy_{0}_{1}";
    public const string WIN_NO_SAVE_KEY_FORMAT = "StadiumWins_{0}_{1}";
    public const string TROPHY_LOCATION_ID_FORMAT = "{0}_Trophy";
    public const Location TROPHY_PAYOFF_LOCATION = Location.Brumbo_Hub;
    public const Location STADIUM_LOCATION = Location.Brumbo_Stadium;

    public static readonly List<World> COMPATIBLE_WORLD_TYPES = [World.BRUMBO];

    /// <summary>Never race against the player.</summary>
    public static readonly List<CharacterName> TEMP_UNAVAILABLE_CHARACTERS = [CharacterName.MOTO_FERROX, CharacterName.MOTO_BRINDO, CharacterName.MOTO_PELKO];

    public override eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.TrophyProgression;

    public override eServiceUpdatePriority UpdatePriority => eServiceUpdatePriority.TrophyProgression;

    public override eServiceCleanUpPriority CleanUpPriority => eServiceCleanUpPriority.TrophyProgression;

    /// <summary>The last win was the first against that opponent.</summary>
    public bool DefeatedUndefeatedOpponent => false;

    /// <summary>With it everybody is beaten.</summary>
    public bool WonTrophy => false;

    public CharacterName CurrentOpponentName => CharacterName.NONE;

    public TrophyWinData GetCharacterStadiumWinData(CharacterName character) => null;

    public AssetReference GetOpponentVehicleReference() => null;

    public int GetAIDifficulty() => 0;

    /// <summary>A race in the stadium is over.</summary>
    public void SaveStadiumData(bool playerWon)
    {
    }

    public void CompleteStadiumPayoff()
    {
    }

    public void SetupStadiumData()
    {
    }

    public void ClearStadiumData()
    {
    }

    public void GoToStadiumPayoffLocation()
    {
    }

    public string GetCurrentTrophyState() => "none";

    /// <summary>How a pup stands against one opponent.</summary>
    public sealed class WinData
    {
        public CharacterName m_OpponentName;
        public bool m_HasWon;
        public int m_NoOfWins;
    }

    /// <summary>How a pup stands against all others.</summary>
    public sealed class TrophyWinData
    {
        public CharacterName m_PlayerCharacterName;
        public List<WinData> m_AgainstWinData = [];

        public bool TrophyWon => false;

        public int GetTotalWins() => 0;

        public bool HasWonMultiple(CharacterName opponent) => false;

        public WinData GetNextOpponentWinData() => null;

        public void LoadWinData(CharacterName opponent)
        {
        }
    }
}
