using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.Cameras;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>
/// A surface on which a finger puts small things, such as olives on a pizza. Each is a world object. If there are too many, the oldest
/// vanishes.
/// </summary>
public class StampController : WorldObjectBaseController
{
    private const float Reach = 100;

    [Authored, Needed]
    private Collider m_Collider;

    [Authored]
    private int m_LayerMask = -1;

    [Authored]
    private string m_CameraName = "GameplayCamera";

    [Authored]
    private int m_AmountLimit = 5;

    /// <summary>From where the finger is to where the thing lies.</summary>
    [Authored]
    private Vector3 m_StampOffset;

    private readonly List<WorldObject> m_StampWorldObjects = [];
    private readonly RayHit[] m_RaycastHits = new RayHit[5];
    private bool m_IsActive;
    private StampBrushBehaviour m_CurrentStampBrushBehaviour;
    private Camera m_Camera;
    private Vector3 m_LastTouchPosition;
    private Action m_OnStampingAction;
    private Action m_OnAmountLimitReachedAction;

    public event Action OnStampingAction { add => Handlers.AddOnce(ref m_OnStampingAction, value); remove => m_OnStampingAction -= value; }

    /// <summary>The oldest had to go.</summary>
    public event Action OnAmountLimitReachedAction { add => Handlers.AddOnce(ref m_OnAmountLimitReachedAction, value); remove => m_OnAmountLimitReachedAction -= value; }

    public int Count => m_StampWorldObjects.Count;

    /// <summary>The oldest first.</summary>
    public IReadOnlyList<WorldObject> StampWorldObjects => m_StampWorldObjects;

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        m_Camera = CameraManager.Existing?[m_CameraName];
        SetActive(false);
    }

    public void SetActive(bool active) => m_Collider.ComponentEnabled = m_IsActive = active;

    public void SetLayerMask(int mask) => m_LayerMask = mask;

    public void SetBrush(StampBrushBehaviour brush) => (m_CurrentStampBrushBehaviour, m_LastTouchPosition) = (brush, Vector3.Zero);

    public void ResetController(bool nullifyBrush)
    {
        DestroyStamps();
        if (nullifyBrush)
        {
            m_CurrentStampBrushBehaviour = null;
        }
    }

    /// <summary>Puts a thing where the finger has come down.</summary>
    public void Stamp()
    {
        if (FindTouched() is { } point)
        {
            OnStamping(point);
        }
    }

    /// <summary>Where the finger has slid to, unless that is too near to the last one.</summary>
    public void TouchMoveStamp()
    {
        if (Alive(m_CurrentStampBrushBehaviour) && m_CurrentStampBrushBehaviour.CanStampByTouchMove && FindTouched() is { } point
            && (m_LastTouchPosition == Vector3.Zero || Vector3.Distance(point, m_LastTouchPosition) >= m_CurrentStampBrushBehaviour.MinDistanceForTouchMoveStamp))
        {
            OnStamping(point);
        }
    }

    private Vector3? FindTouched()
    {
        if (!m_IsActive || !Alive(m_CurrentStampBrushBehaviour) || !Alive(m_Camera) || WorldObject?.WorldObjectTouchReceiver is not { } receiver)
        {
            return null;
        }
        var count = Queries.Ray(m_Camera.ScreenToRay(receiver.TouchEvent.Position), m_RaycastHits, Reach, m_LayerMask);
        Vector3? point = count > 0 && RaycastHelper.GetClosestRaycastHit(m_RaycastHits, count) is var hit && hit.Collider == m_Collider ? hit.Point : null;
        Array.Clear(m_RaycastHits);
        return point;
    }

    private void OnStamping(Vector3 point)
    {
        var stamp = m_CurrentStampBrushBehaviour.OnStamping(point);
        m_StampWorldObjects.Add(stamp);
        stamp.Transform.SetParent(Transform);
        stamp.Transform.Position += m_StampOffset;
        m_LastTouchPosition = point;
        if (Count > m_AmountLimit)
        {
            var oldest = m_StampWorldObjects[0];
            m_StampWorldObjects.RemoveAt(0);
            Destroy(IfAlive(oldest)?.SceneObject);
            Guard.Raise(m_OnAmountLimitReachedAction);
        }
        Guard.Raise(m_OnStampingAction);
    }

    private void DestroyStamps()
    {
        for (var i = Count - 1; i >= 0; i--)
        {
            Destroy(IfAlive(m_StampWorldObjects[i])?.SceneObject);
        }
        m_StampWorldObjects.Clear();
    }
}
