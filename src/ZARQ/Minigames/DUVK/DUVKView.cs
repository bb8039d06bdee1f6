using Engine.Drawing;
using Engine.Objects;
using Roded.Pausing;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.Minigames.DUVK;

/// <summary>Down the river by boat.</summary>
public sealed class DUVKView : MinigameView
{
    /// <summary>Mist lies over the water where stretches of river come and go.</summary>
    public const string FAKE_FOG = "FAKE_FOG";

    [Authored, Needed]
    private DUVKDifficultyData m_DifficultyData;

    [Authored, Needed]
    private RiverManager m_RiverManager;

    protected override void Initialize()
    {
        // The pup and the river ask for it as soon as they come.
        m_DifficultyData.PreloadDifficulty();
        base.Initialize();
        Locator.Get<CharacterService>()?.StartGame();
        m_RiverManager.Initialize();
        Shader.SetGlobalKeyword(FAKE_FOG, true);
    }

    protected override void UpdateViewElements(float deltaTime)
    {
        base.UpdateViewElements(deltaTime);
        if (!PauseManager.Instance.IsPaused)
        {
            m_RiverManager.UpdateManager();
        }
    }

    protected override void Dispose()
    {
        base.Dispose();
        IfAlive(m_RiverManager)?.Dispose();
        Shader.SetGlobalKeyword(FAKE_FOG, false);
    }
}
