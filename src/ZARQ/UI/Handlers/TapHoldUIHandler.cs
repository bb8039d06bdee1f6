using System;
using System.Collections.Generic;
using Engine.Objects;
using Engine.Physics;
using Roded.UI.Components;
using ZARQ.EditorTools;

namespace ZARQ.UI;

/// <summary>A button to hold.</summary>
public class TapHoldUIHandler : UIHandler, IValidator
{
    public const string LOCALIZED_VO_PARAMETER = "HintVOParameter";
    public const string TAP_TIMER = "TAPMETERTIMER";
    public const float HINT_DELAY = 6;

    /// <summary>In each frame while it is held.</summary>
    public event Action OnHold
    {
        add { }
        remove { }
    }

    [Authored]
    protected BoxCollider _collider;

    [Authored]
    protected UIButton _tapMeterButton;

    public bool ButtonDown => false;

    public virtual void Validate(bool verbose)
    {
    }

    public virtual object GetValue(string key) => null;

    public virtual List<VOData> GetVODataList() => [];

    protected virtual void OnButtonDown()
    {
    }

    protected virtual void OnButtonUp()
    {
    }
}
