using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Letters;
using Roded.Cameras;
using Roded.Hardware;

namespace Roded.Flow;

/// <summary>Lies round the system's own question whether the game may use the camera, says why, and points at its "OK".</summary>
public class PermissionsGuide : View
{
    [Authored]
    protected SceneObject Arrow;

    [Authored]
    protected TextGraphic TopText;

    [Authored]
    protected TextGraphic LeftText;

    [Authored]
    protected TextGraphic RightText;

    [Authored]
    protected TextGraphic BottomText;

    public override void OnViewLoaded(Dictionary<string, object> parameters)
    {
        base.OnViewLoaded(parameters);
        if (CameraManager.Instance?.GUICamera is { } camera)
        {
            Surround(Permissions.NativePopupBounds, camera);
        }
        if (Permissions.GetDeviceStatus(PermissionMediaType.Camera) == PermissionStatusType.Granted)
        {
            OnPermissionsComplete();
        }
        else
        {
            Request(PermissionMediaType.Camera);
        }
    }

    public virtual void RequestMicPermission() => Request(PermissionMediaType.Mic);

    /// <summary>Called by the system, whatever the player has answered.</summary>
    public virtual void OnPermissionsComplete() => FlowManager.Existing?.TriggerAction("CLOSE");

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        if (FlowManager.IsInstanceNull)
        {
            OnViewLoaded([]);
        }
    }

    private void Request(PermissionMediaType type) => Permissions.RequestPermission(type, SceneObject.Name, nameof(OnPermissionsComplete));

    private void Surround(Bounds window, Camera camera)
    {
        Vector3 low = camera.ViewportToWorld(Vector3.Zero), high = camera.ViewportToWorld(Vector3.One);
        Place(TopText, 0, (high.Y + window.Max.Y) / 2, high.X - low.X, high.Y - window.Max.Y);
        Place(LeftText, (low.X + window.Min.X) / 2, 0, window.Min.X - low.X, window.Size.Y);
        Place(RightText, (window.Max.X + high.X) / 2, 0, high.X - window.Max.X, window.Size.Y);
        Place(BottomText, 0, (window.Min.Y + low.Y) / 2, high.X - low.X, window.Min.Y - low.Y);
        if (Alive(Arrow))
        {
            var button = Permissions.NativeOkButtonBounds;
            var tip = new Vector3(button.Min.X - 20, button.Min.Y - 40, Arrow.Transform.Position.Z);
            var way = button.Center - tip;
            Arrow.Transform.Position = tip;
            Arrow.Transform.Rotation = Quaternion.FromEuler(0, 0, MathF.Atan2(-way.X, way.Y) * Maths.DegreesPerRadian);
        }
    }

    private static void Place(TextGraphic text, float x, float y, float width, float height)
    {
        text.Transform.Position = new Vector3(x, y, text.Transform.Position.Z);
        text.RectTransform.Size = new Vector2(width, height);
    }
}
