using ZARQ.Services;

namespace ZARQ.GameScene;

/// <summary>A service that has something going on in the town: calls for help, lessons. They begin in the order in which they were initialized.</summary>
public interface ITownGame : IService
{
    /// <summary>The town is there.</summary>
    void StartGame(SandboxSceneView town);

    /// <summary>The town is about to go.</summary>
    void EndGame()
    {
    }
}
