using System;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Roded.UI.Components;
using ZARQ.Hints;

namespace ZARQ.UI;

/// <summary>The hand that shows where to tap.</summary>
public class HandHintUIHandler : UIHandler
{
    /// <summary>Somebody pressed where the detector lies.</summary>
    public event Action OnTouchDetected
    {
        add { }
        remove { }
    }

    [Authored]
    protected TapHint m_TapHint;

    [Authored]
    protected UIButton m_TouchDetectionButton;

    /// <param name="mainCamera">Who sees the place; null for the town's camera.</param>
    public void PlayHintAtWorldPosition(Vector3 worldPosition, Camera mainCamera)
    {
    }

    public void PlayHintAtUIPosition(Vector3 uiPosition)
    {
    }

    /// <summary>Stays over it until <see cref="StopHint"/>.</summary>
    public void PlayHintUnderTransform(Transform worldTransform, Camera mainCamera)
    {
    }

    public void StopHint()
    {
    }

    public void SetTouchDetectorStatus(bool setActive)
    {
    }
}
