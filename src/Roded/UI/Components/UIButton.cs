using Engine.Numbers;
using Engine.Objects;
using Engine.Sound;
using Roded.Sprites;
using Roded.Touches;

namespace Roded.UI.Components;

public delegate void UIButtonResponse();

/// <summary>A button that stands in space, before the interface's camera.</summary>
public class UIButton : BaseTouchable, IButton
{
    public event UIButtonResponse ButtonDownResponse
    {
        add { }
        remove { }
    }

    public event UIButtonResponse ButtonUpResponse
    {
        add { }
        remove { }
    }

    public event UIButtonResponse ButtonFiredResponse
    {
        add { }
        remove { }
    }

    public event UIButtonResponse ButtonCancelResponse
    {
        add { }
        remove { }
    }

    [NotAuthored]
    public ButtonComponent ButtonCtrl;

    public RodedSprite Sprite;
    public RodedSprite IconSprite;

    /// <summary>Moves while it is pressed.</summary>
    public Transform IconObject;

    public bool IsEnabled = true;
    public int UIButtonID;
    public SoundClip ButtonFireSFX;
    public SoundClip ButtonDownSFX;
    public bool IsPlaySFXOneShot = true;
    public bool TelemetryEnabled;
    public bool MuteSFX;
    public string ButtonUpSpriteName = "";
    public string ButtonDownSpriteName = "";
    public string ButtonDisableSpriteName = "";
    public string IconEnableSpriteName = "";
    public string IconDisableSpriteName = "";
    public Vector3 IconObjectDownOffset;

    [NotAuthored]
    public Vector3 IconObjectInitialPosition;

    public bool SwallowsTouches = true;
    public bool UseMultiTouches = true;
    public bool CancelPreviousTouches;

    public TouchPriority TouchPriority { get; set; }

    public float CancelThreshold { get; set; }

    public TouchHandler TouchHandler => null;

    public ButtonComponentState ButtonComponentState => ButtonComponentState.ButtonIdle;

    public void SetTouchPriority(TouchPriority priority)
    {
    }

    public void SetSwallowsTouches(bool swallowsTouches)
    {
    }

    public virtual void SwitchSprite(string name)
    {
    }

    public virtual void SwitchIconSprite(string name)
    {
    }

    public virtual void SetEnabled(bool isEnabled)
    {
    }

    public virtual void RefreshVisualStartState()
    {
    }

    /// <summary>Lets go of every finger.</summary>
    public void CancelButton()
    {
    }

    public virtual bool OnButtonDown() => false;

    public virtual void OnButtonUp()
    {
    }

    public virtual void OnButtonFire()
    {
    }

    public virtual void OnButtonCancel()
    {
    }
}
