using System;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Services;
using ZARQ.Touches;

namespace ZARQ.WorldObjects;

/// <summary>A sign above a thing in the world, which can be tapped.</summary>
public class InGameUIController : WorldObjectBaseController
{
    [Authored]
    protected string m_ShowSFXName = "";

    [Authored]
    protected string m_HideSFXName = "";

    [Authored]
    private bool m_HideOnInit;

    [Authored]
    private bool m_UseVerticalBillboard;

    [Authored, Needed]
    private Transform m_VisualContainer;

    [Authored]
    protected BaseTouchHandler m_TouchHandler;

    /// <summary>Turns towards the camera.</summary>
    [Authored]
    private Transform m_VerticalBillboardAnchor;

    [Authored]
    private TimelinePlayer m_TimelineDirector;

    [Authored]
    private TimelineAsset m_ShowClip;

    [Authored]
    private TimelineAsset m_IdleClip;

    [Authored]
    private TimelineAsset m_HideClip;

    private bool m_IsHidden;

    public event Action OnTouchTapped
    {
        add => IfAlive(m_TouchHandler)?.OnTappedCallback += value;
        remove => IfAlive(m_TouchHandler)?.OnTappedCallback -= value;
    }

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        IfAlive(m_TouchHandler)?.Initialize();
        if (m_HideOnInit)
        {
            m_IsHidden = false;
            Hide(true);
        }
    }

    public override void Dispose()
    {
        IfAlive(m_TouchHandler)?.Dispose();
        if (Alive(m_TimelineDirector))
        {
            m_TimelineDirector.Stopped -= OnTimelineStopped;
        }
        base.Dispose();
    }

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        if (m_UseVerticalBillboard && Alive(m_VerticalBillboardAnchor) && Locator.Get<SandboxCameraService>()?.MainCamera is { IsActiveAndEnabled: true } camera)
        {
            var way = (camera.Transform.Position - m_VerticalBillboardAnchor.Position) with { Y = 0 };
            m_VerticalBillboardAnchor.Rotation = way.Length <= 1e-5f ? Quaternion.Identity : Quaternion.Look(way, Vector3.Up);
        }
    }

    public virtual void Show(bool isHandlingTouch)
    {
        if (!m_IsHidden)
        {
            return;
        }
        m_IsHidden = false;
        if (Alive(m_TouchHandler) && m_TouchHandler.IsHandlingTouch != isHandlingTouch)
        {
            m_TouchHandler.SetIsHandlingTouch(isHandlingTouch, false);
        }
        SetVisualContainerVisible(true);
        TryPlay(m_ShowClip, TimelineWrap.None);
        PlaySound(m_ShowSFXName);
    }

    public virtual void Hide(bool snap)
    {
        if (m_IsHidden)
        {
            return;
        }
        m_IsHidden = true;
        if (snap || !TryPlay(m_HideClip, TimelineWrap.None))
        {
            SetVisualContainerVisible(false);
        }
        PlaySound(m_HideSFXName);
    }

    public virtual void SetVisualContainerVisible(bool visible) => m_VisualContainer.SceneObject.SetActive(visible);

    /// <summary>Whether it answers while touches are restricted.</summary>
    public void SetAllowableTouchesStatus(bool isAllowed)
    {
        if (!Alive(m_TouchHandler))
        {
            return;
        }
        if (isAllowed)
        {
            m_TouchHandler.AddToAllowableTouches();
        }
        else
        {
            m_TouchHandler.RemoveFromAllowableTouches();
        }
    }

    private bool TryPlay(TimelineAsset clip, TimelineWrap wrap)
    {
        if (!Alive(m_TimelineDirector) || !Alive(clip))
        {
            return false;
        }
        m_TimelineDirector.Stopped += OnTimelineStopped;
        m_TimelineDirector.Wrap = wrap;
        m_TimelineDirector.Play(clip);
        return true;
    }

    private void OnTimelineStopped(TimelinePlayer player)
    {
        player.Stopped -= OnTimelineStopped;
        if (m_IsHidden)
        {
            SetVisualContainerVisible(false);
        }
        else
        {
            TryPlay(m_IdleClip, TimelineWrap.Loop);
        }
    }

    private void PlaySound(string name)
    {
        if (!string.IsNullOrEmpty(name))
        {
            ZARQAudioManager.Instance?.Play3DSFXAtPosition(SceneObject, ZARQAudioManager.eSfxType.SFX, m_VisualContainer.Position, name);
        }
    }
}
