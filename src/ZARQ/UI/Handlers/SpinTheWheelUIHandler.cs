using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.Touches;
using ZARQ.Characters;
using ZARQ.EditorTools;
using ZARQ.Hints;

namespace ZARQ.UI;

public enum eSpinTheWheelDirection
{
    NONE = 0,
    RIGHT = 1,
    LEFT = 2,
}

/// <summary>How the wheel looks for a pup.</summary>
[Serializable]
public struct sCharacterToWheelData
{
    public CharacterName m_CharacterName;
    public Vector2 m_LogoOffset;
    public float m_MainColourRampIndex;
    public float m_SecondaryColourRampIndex;
    public float m_MainColourBrightnesss;
    public float m_SecondaryColourBrightness;
}

/// <summary>What the wheel has in a world.</summary>
[Serializable]
public struct sWorldToWheelData
{
    public string m_WorldType;
    public Texture m_LogoTexture;
    public List<SceneObject> m_UniqueObjects;
}

/// <summary>A wheel that a finger turns.</summary>
public class SpinTheWheelUIHandler : UIHandler, ITouchable, IValidator
{
    /// <summary>Turns of the wheel since it was shown.</summary>
    public event Action<float> OnRatioUpdateAction
    {
        add { }
        remove { }
    }

    [Authored]
    protected BoxCollider m_Collider;

    [Authored]
    protected Transform m_RotateAnchor;

    [Authored]
    protected Transform m_RotateAnchorParent;

    /// <summary>Degrees of the wheel for each degree of the finger.</summary>
    [Authored]
    protected float m_DeltaAngleMultiplier = 7;

    [Authored]
    protected CircleHint m_CircleHint;

    [Authored]
    protected List<sCharacterToWheelData> m_CharacterToWheelDatas = [];

    [Authored]
    protected List<sWorldToWheelData> m_WorldToWheelDatas = [];

    [Authored]
    protected MeshRenderer m_LogoWheelMeshRenderer;

    [Authored]
    protected List<MeshRenderer> m_PrimaryColorRenderers = [];

    [Authored]
    protected List<MeshRenderer> m_SecondaryColorRenderers = [];

    public void OverrideHintVOs(eVoiceOverData firstVO, eVoiceOverData secondVO)
    {
    }

    public void PlayCircleHint()
    {
    }

    public void StopCircleHint()
    {
    }

    public virtual void Validate(bool verbose)
    {
    }

    public virtual object GetValue(string key) => null;

    public virtual List<VOData> GetVODataList() => [];

    public virtual bool OnTouchBegan(TouchEvent touch) => false;

    public virtual void OnTouchMoved(TouchEvent touch)
    {
    }

    public virtual void OnTouchEnded(TouchEvent touch)
    {
    }
}
