using System;
using System.Collections.Generic;
using Engine.Objects;
using Engine.Physics;
using Roded.UI.Components;
using ZARQ.EditorTools;

namespace ZARQ.UI;

/// <summary>Fills with taps and drains over time.</summary>
public class TapMeterUIHandler : UIHandler, IValidator
{
    public const float RATIO_PER_TAP = 0.25f;
    public const float RATIO_LOSE_PER_SECOND = 0.25f;
    public const string TAP_TIMER = "TAPMETERTIMER";
    public const float HINT_DELAY = 5;

    public event Action OnTap
    {
        add { }
        remove { }
    }

    [Authored]
    protected BoxCollider m_Collider;

    [Authored]
    protected UIButton m_TapMeterButton;

    /// <summary>0 to 1.</summary>
    public float Ratio => 0;

    public virtual void Validate(bool verbose)
    {
    }

    public virtual object GetValue(string key) => null;

    public virtual List<VOData> GetVODataList() => [];
}
