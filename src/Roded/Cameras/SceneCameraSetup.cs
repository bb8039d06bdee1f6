/*
 * Switches the managed cameras between two orthographic sizes, depending on whether the scene's
 * key is in the authored list. RefreshCamerasForScene is the way in: it checks the screen first,
 * then sets the closer size or goes back to the default.
 */
using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Device;
using Engine.Objects;

namespace Roded.Cameras.Layouts;

/// <summary>Which screens are seen from a little closer.</summary>
public sealed class SceneCameraSetup : DataAsset
{
    public const string Path = "Prefabs/Cameras/SceneCameraSetup";

    [Authored]
    private bool _respectSafeAreas = true;

    [Authored]
    private float _defaultCameraOrthographicSize = 384;

    [Authored]
    private float _minSupportAspectRatio = 1.3333334f;

    [Authored]
    private float _orthographicSize = 320;

    [Authored]
    private List<string> _sceneKeys = [];

    [AliveOrNull]
    public static SceneCameraSetup GetCameraSetup() => Resources.Load<SceneCameraSetup>(Path);

    public void RefreshCamerasForScene(string sceneKey)
    {
        if (!ShouldApplyCameraChanges())
        {
            return;
        }
        if (ContainsKeyForScene(sceneKey))
        {
            CameraManager.Instance?.ChangeOrthographicSize(_orthographicSize);
        }
        else
        {
            ReloadDefaults();
        }
    }

    /// <summary>
    /// On a 1024 by 768 window the ratio equals the authored 1.3333334 and nothing changes;
    /// practically any other ratio passes.
    /// </summary>
    public bool ShouldApplyCameraChanges()
        => _respectSafeAreas && MathF.Abs((float)Window.Width / Window.Height - _minSupportAspectRatio) > float.Epsilon;

    public bool ContainsKeyForScene(string sceneKey) => _sceneKeys.Contains(sceneKey);

    /// <summary>
    /// Does not ask ShouldApplyCameraChanges, so a direct call sets the size on every screen.
    /// </summary>
    public void ReloadDefaults() => CameraManager.Instance?.ChangeOrthographicSize(_defaultCameraOrthographicSize);
}
