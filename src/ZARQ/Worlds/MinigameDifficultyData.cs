using System;
using Engine.Objects;
using Roded.Saving;

namespace ZARQ.Minigames;

/// <summary>How hard a minigame is, from the first time it is played to the hundredth.</summary>
public abstract class MinigameDifficultyData : DataAsset
{
    /// <summary>How often the player has been through it.</summary>
    public int CompletedRuns => SaveManager.Existing?.Load(CountKey, 0) ?? 0;

    /// <summary>The save key of the number of completed games.</summary>
    protected abstract string CountKey { get; }

    /// <summary>The name of the difficulty that the next run uses.</summary>
    public abstract string GetCurrentDifficultyString();
}

/// <summary>The settings of one difficulty of a minigame.</summary>
[Serializable]
public abstract class MinigameDifficultySetting
{
    public string m_DifficultyName = "";

    /// <summary>The difficulty is used after this number of completed games.</summary>
    public int m_CompletionToUnlockDifficulty;
}

/// <summary>Three settings, chosen by how often the player has been through the game. A run keeps the one that it began with.</summary>
public abstract class MinigameDifficultyData<TSetting> : MinigameDifficultyData where TSetting : MinigameDifficultySetting
{
    [Authored]
    protected TSetting m_EasyDifficulty;

    [Authored]
    protected TSetting m_MediumDifficulty;

    [Authored]
    protected TSetting m_HardDifficulty;

    protected TSetting m_LoadedDifficulty;

    public TSetting Easy => m_EasyDifficulty;

    public TSetting Medium => m_MediumDifficulty;

    public TSetting Hard => m_HardDifficulty;

    public TSetting GetDifficulty() => m_LoadedDifficulty ??= Choose();

    /// <summary>At the start of a run.</summary>
    public void PreloadDifficulty() => m_LoadedDifficulty = Choose();

    /// <summary>After a run, which it changes no more.</summary>
    public void SaveMinigameCompletion()
    {
        GetDifficulty();
        SaveManager.Existing?.Save(CountKey, CompletedRuns + 1, allowICloud: true);
    }

    public override string GetCurrentDifficultyString() => Choose().m_DifficultyName;

    private TSetting Choose()
    {
        var runs = CompletedRuns;
        return runs >= m_HardDifficulty.m_CompletionToUnlockDifficulty ? m_HardDifficulty
            : runs >= m_MediumDifficulty.m_CompletionToUnlockDifficulty ? m_MediumDifficulty
            : m_EasyDifficulty;
    }
}
