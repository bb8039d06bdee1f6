using Engine.Objects;
using Engine.Sound;
using Roded.Sprites;
using Roded.Touches;

namespace Roded.UI.Components;

/// <summary>A switch that stands in space, before the interface's camera.</summary>
public class UIToggleButton : BaseTouchable, IButton
{
    public int UIButtonID;
    public SoundClip ButtonFireSFX;
    public SoundClip ButtonIsDownSFX;
    public string ButtonOnSpriteName = "";
    public string ButtonOffSpriteName = "";
    public TouchPriority TouchPriority = TouchPriority.Lowest;
    public bool SwallowsTouches = true;
    public bool UseMultiTouches = true;
    public bool ButtonOn = true;
    public RodedSprite IconSprite;
    public string ButtonOnIconSpriteName = "";
    public string ButtonOffIconSpriteName = "";
    public bool UseButtonPressState = true;
    public bool SwitchIconOnButtonPress;

    [NotAuthored]
    public ButtonComponent ButtonCtrl;

    public RodedSprite Sprite;

    public virtual void CancelButton()
    {
    }

    /// <summary>Shows it without telling anybody.</summary>
    public virtual void SetButtonOn(bool isOn)
    {
    }

    public virtual void Initialize()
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
