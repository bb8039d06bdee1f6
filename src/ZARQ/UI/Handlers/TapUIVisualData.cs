using System;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.UI;

/// <summary>Another look of the tap button, such as that of a pup. Pictures without a name stay as they are.</summary>
[Serializable]
public sealed class TapUIVisualData
{
    [Authored]
    private string m_VisualName = "";

    [Authored]
    private string m_ButtonUpTextureName = "";

    [Authored]
    private string m_ButtonDownTextureName = "";

    [Authored]
    private Vector2 m_ButtonObjectLocalOffset;

    [Authored]
    private bool m_HasBase = true;

    [Authored]
    private string m_BaseTextureName = "";

    [Authored]
    private Vector2 m_BaseObjectLocalOffset;

    [Authored]
    private Color m_Color = Color.White;

    public string VisualName => m_VisualName;

    public string ButtonUpTextureName => m_ButtonUpTextureName;

    public string ButtonDownTextureName => m_ButtonDownTextureName;

    public Vector2 ButtonObjectLocalOffset => m_ButtonObjectLocalOffset;

    public bool HasBase => m_HasBase;

    public string BaseTextureName => m_BaseTextureName;

    public Vector2 BaseObjectLocalOffset => m_BaseObjectLocalOffset;

    public Color Color => m_Color;
}
