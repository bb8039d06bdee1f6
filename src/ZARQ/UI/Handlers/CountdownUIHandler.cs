using System;
using System.Collections.Generic;
using Engine.Objects;
using Engine.Screen.Letters;
using Roded.Sprites;
using ZARQ.EditorTools;

namespace ZARQ.UI;

/// <summary>Three, two, one, go.</summary>
public class CountdownUIHandler : UIHandler, IValidator
{
    public const int COUNTDOWN_START_TIME = 3;

    public event Action OnCountdownTimerDoneAction
    {
        add { }
        remove { }
    }

    /// <summary>Seconds that are left.</summary>
    public event Action<float> OnCountdownTimerUpdateAction
    {
        add { }
        remove { }
    }

    public event Action<int> OnCountdownTimerNumberDownAction
    {
        add { }
        remove { }
    }

    [Authored]
    protected SceneObject m_CountdownTimerObject;

    [Authored]
    protected SceneObject m_GoTextObject;

    /// <summary>The one first.</summary>
    [Authored]
    protected List<WorldText> m_CountdownTexts = [];

    [Authored]
    protected List<WorldText> m_GoTexts = [];

    [Authored]
    protected RodedSprite m_BackgroundSprite;

    [Authored]
    protected string m_GoSFX = "ZARQ_AC_Go";

    public void Validate(bool verbose)
    {
    }

    public object GetValue(string key) => null;

    public List<VOData> GetVODataList() => [];
}
