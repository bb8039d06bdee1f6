using Engine.Objects;
using Roded.Cameras;

namespace ZARQ.WorldObjects;

/// <summary>Keeps a label of the interface over something in the world.</summary>
public class BillboardComponent : SceneComponent
{
    [Authored]
    protected Transform m_UIContainer;

    /// <summary>The object that gets the label.</summary>
    [Authored]
    protected Transform m_WorldContainer;

    /// <summary>The name of the camera that sees the object.</summary>
    [Authored]
    protected string m_MainCameraName = "";

    [Authored]
    protected float m_DepthZ = -100;

    [Authored]
    protected bool m_UpdateBillboard = true;

    [Authored]
    protected bool m_UpdateUIPosition = true;

    public Transform WorldAnchor { get; set; }

    protected override void OnCreated() => WorldAnchor = m_WorldContainer;

    protected override void OnDestroyed() => WorldAnchor = null;

    protected override void OnFrame()
    {
        if (!Alive(m_UIContainer) || IfAlive(CameraManager.Existing?.GUICamera) is not { } interfaceCamera)
        {
            return;
        }
        if (m_UpdateUIPosition && Alive(WorldAnchor) && IfAlive(CameraManager.Existing[m_MainCameraName]) is { } camera)
        {
            m_UIContainer.Position = interfaceCamera.ScreenToWorld(camera.WorldToScreen(WorldAnchor.Position)) with { Z = m_DepthZ };
        }
        if (m_UpdateBillboard)
        {
            m_UIContainer.Forward = -interfaceCamera.Transform.Forward;
        }
    }
}
