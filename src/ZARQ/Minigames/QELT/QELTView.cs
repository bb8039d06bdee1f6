using Engine.Objects;
using Roded.Pausing;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.Minigames.QELT;

/// <summary>Cows in the strangest places of a street, seen from a helicopter.</summary>
public sealed class QELTView : MinigameView
{
    [Authored, Needed]
    private QELTDifficultyData m_DifficultyData;

    [Authored, Needed]
    private SceneryManager m_SceneryManager;

    protected override void Initialize()
    {
        m_DifficultyData.PreloadDifficulty();
        base.Initialize();
        Locator.Get<CharacterService>()?.StartGame();
        m_SceneryManager.Initialize();
    }

    protected override void UpdateViewElements(float deltaTime)
    {
        base.UpdateViewElements(deltaTime);
        if (!PauseManager.Instance.IsPaused)
        {
            m_SceneryManager.UpdateManager(deltaTime);
        }
    }

    protected override void Dispose()
    {
        base.Dispose();
        IfAlive(m_SceneryManager)?.Dispose();
    }
}
