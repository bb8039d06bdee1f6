/*
 * Puts the canvas beside it into camera mode on every enabling and assigns the GUI or main camera;
 * a Canvas must be there.
 */
using Engine.Objects;
using Engine.Screen;
using Roded.Cameras;

namespace Roded.UI.Utilities;

/// <summary>Lets a canvas fill the view of one of the game's cameras.</summary>
public sealed class RodedUICanvasSetup : SceneComponent
{
    [Authored]
    private CameraTypes _cameraToAttachTo;

    public enum CameraTypes
    {
        Main = 0,
        GUI = 1,
    }

    protected override void OnEnabled()
    {
        var canvas = GetComponent<Canvas>();
        canvas.Mode = CanvasMode.Camera;
        // Without a camera manager the canvas keeps the camera it had.
        if (CameraManager.Instance is { } cameras)
        {
            canvas.Camera = _cameraToAttachTo == CameraTypes.GUI ? cameras.GUICamera : cameras.MainCamera;
        }
    }
}
