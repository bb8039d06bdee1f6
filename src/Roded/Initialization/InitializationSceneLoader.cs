/*
 * Brings the scene with build index 0 in beside the first one after that has loaded, unless it is
 * the active scene already, as a second load would double it.
 */
using Engine.Device;
using Engine.Frame;
using Engine.Objects;

namespace Roded.Initialization;

/// <summary>Lets a developer start in any scene: the one that starts the game comes along.</summary>
public static class InitializationSceneLoader
{
    public const string IsEnabledKey = "Initialization.SceneLoader.IsEnabled";

    public static bool IsEnabled
    {
        // Counts as on while nothing is stored, because the default is 1; a stored value other
        // than 1 means off.
        get => Preferences.GetInt(IsEnabledKey, 1) == 1;
        set => Preferences.SetInt(IsEnabledKey, value ? 1 : 0);
    }

    public static void LoadScene(int buildIndex, LoadMode mode)
    {
        if (Scenes.Active.BuildIndex != buildIndex)
        {
            Scenes.Load(buildIndex, mode);
        }
    }

    [StartHook(StartMoment.AfterFirstScene)]
    private static void LoadScene()
    {
        if (IsEnabled)
        {
            LoadScene(0, LoadMode.Additive);
        }
    }
}
