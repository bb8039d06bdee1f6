using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.Sprites;
using Roded.UI.Components;
using ZARQ.EditorTools;

namespace ZARQ.UI;

/// <summary>The big button of tap activities. Whoever waits is shown what to do.</summary>
public class TapUIHandler : UIHandler, IValidator
{
    public const string TAP_TIMER = "TAPMETERTIMER";
    public const float FIRST_TIME_HINT_DELAY = 15;
    public const float SUBSEQUENT_HINT_DELAY = 8;

    [Authored]
    protected BoxCollider m_Collider;

    [Authored]
    protected UIButton m_TapMeterButton;

    [Authored]
    protected Transform m_BaseObject;

    [Authored]
    protected RodedSprite m_BaseTexture;

    [Authored]
    protected Transform m_ButtonObject;

    [Authored]
    protected UIButton m_ButtonTexture;

    [Authored]
    protected List<TapUIVisualData> m_AlternateVisualSkins = [];

    /// <summary>Whoever waits gets a hint.</summary>
    public bool SetHintEnabled { get; set; } = true;

    /// <summary>The hint speaks.</summary>
    public bool SetHintVOEnabled { get; set; } = true;

    /// <summary>After <see cref="UIHandler.Show"/>, which sets them back.</summary>
    public void OverrideHintVOs(eVoiceOverData firstVO, eVoiceOverData secondVO)
    {
    }

    public void OverrideTapVisual(string alternateVisualName)
    {
    }

    public virtual void Validate(bool verbose)
    {
    }

    public virtual object GetValue(string key) => null;

    public virtual List<VOData> GetVODataList() => [];
}

/// <summary>Another look of the tap button.</summary>
[Serializable]
public class TapUIVisualData
{
    [Authored]
    protected string m_VisualName;

    [Authored]
    protected string m_ButtonUpTextureName;

    [Authored]
    protected string m_ButtonDownTextureName;

    [Authored]
    protected Vector2 m_ButtonObjectLocalOffset;

    [Authored]
    protected bool m_HasBase;

    [Authored]
    protected string m_BaseTextureName;

    [Authored]
    protected Vector2 m_BaseObjectLocalOffset;

    public string VisualName => m_VisualName;

    public string ButtonUpTextureName => m_ButtonUpTextureName;

    public string ButtonDownTextureName => m_ButtonDownTextureName;

    public Vector2 ButtonObjectLocalOffset => m_ButtonObjectLocalOffset;

    public bool HasBase => m_HasBase;

    public string BaseTextureName => m_BaseTextureName;

    public Vector2 BaseObjectLocalOffset => m_BaseObjectLocalOffset;
}
