using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Engine.Screen.Letters;
using Roded.UI.Components.Text;
using ZARQ.Hardware;

namespace ZARQ.UI.Texts;

/// <summary>One copy behind the letters; it keeps its own colour and font.</summary>
[Serializable]
public sealed class sShadowText
{
    public WorldText Label;

    /// <summary>Where it stands while the letters have their full size.</summary>
    public Vector3 Offset;

    public void UpdateShadow(WorldText original, float defaultCharacterSize)
    {
        if (!Alive(Label))
        {
            return;
        }
        (Label.Alignment, Label.CharacterSize, Label.LineSpacing, Label.Text) = (original.Alignment, original.CharacterSize, original.LineSpacing, original.Text);
        Label.Transform.LocalPosition = Offset * (original.CharacterSize / defaultCharacterSize);
    }
}

/// <summary>A text with a shadow: copies behind its letters, which follow its words and its size.</summary>
public class LocalizedTextShadows : LocalizedText
{
    [Authored]
    protected List<sShadowText> m_ShadowTexts = [];

    private WorldText m_OriginalText;

    public WorldText OriginalText => Alive(m_OriginalText) ? m_OriginalText : m_OriginalText = GetComponent<WorldText>();

    public override void RefreshText()
    {
        base.RefreshText();
        SetShadow();
    }

    public override void UpdateText(string text)
    {
        base.UpdateText(text);
        SetShadow();
    }

    public void RefreshShadowTextOnly() => SetShadow();

    public void SetShadow()
    {
        foreach (var shadow in m_ShadowTexts)
        {
            shadow.UpdateShadow(OriginalText, DefaultCharacterSize);
        }
    }

    public void SetMainColor(Color color) => OriginalText.Color = color;

    public void SetMainAlpha(float alpha) => OriginalText.Color = OriginalText.Color with { A = alpha };

    public void SetShadowColor(int index, Color color)
    {
        if (FindShadow(index) is { } label)
        {
            label.Color = color;
        }
    }

    public void SetShadowAlpha(int index, float alpha)
    {
        if (FindShadow(index) is { } label)
        {
            label.Color = label.Color with { A = alpha };
        }
    }

    [AliveOrNull]
    private WorldText FindShadow(int index) => index >= 0 && index < m_ShadowTexts.Count ? IfAlive(m_ShadowTexts[index].Label) : null;
}

/// <summary>Letters with a line below them, which may have a larger area to touch on phones.</summary>
public sealed class LocalizedUnderlinedText : LocalizedTextShadows
{
    /// <summary>The text itself, without its shadows.</summary>
    [Authored]
    private WorldText m_Text;

    [Authored]
    private LineRenderer m_LineRenderer;

    [Authored]
    private Material m_LineMaterial;

    [Authored]
    private Color m_LineColor = Color.White;

    [Authored]
    private float m_SpaceBetweenLineAndText;

    [Authored]
    private float m_LineWidth;

    [Authored]
    private BoxCollider m_BoxCollider;

    [Authored]
    private Vector3 m_IPhoneColliderSize;

    [Authored]
    private Vector3 m_IPhoneColliderPosition;

    [Authored]
    private BoundedTextNormalizer m_BoundedTextNormalizer;

    public void SetLine()
    {
        if (!Alive(m_Text) || !Alive(m_LineRenderer))
        {
            return;
        }
        if (Alive(m_LineRenderer.Material))
        {
            m_LineRenderer.Material.SetColor("_Color", m_LineColor);
        }
        m_LineRenderer.Width = Curve.Constant(m_LineWidth);
        m_LineRenderer.IsInWorldSpace = false;
        var (min, max) = (m_Text.Bounds.Min, m_Text.Bounds.Max);
        var height = min.Y - m_SpaceBetweenLineAndText;
        m_LineRenderer.Points = [m_Text.Transform.ToLocal(new Vector3(min.X, height, min.Z)), m_Text.Transform.ToLocal(new Vector3(max.X, height, min.Z))];
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (Alive(m_BoundedTextNormalizer))
        {
            m_BoundedTextNormalizer.NormalizeTextDone += SetLine;
        }
    }

    protected override void OnFirstFrame()
    {
        if (Alive(m_LineRenderer) && Alive(m_LineMaterial))
        {
            m_LineRenderer.Material = m_LineMaterial;
        }
        if (m_IPhoneColliderSize != Vector3.Zero && m_IPhoneColliderPosition != Vector3.Zero && Alive(m_BoxCollider) && DeviceInfo.ScreenRatio != DeviceInfo.eScreenRatio.iPad_4_3)
        {
            (m_BoxCollider.Size, m_BoxCollider.Center) = (m_IPhoneColliderSize, m_IPhoneColliderPosition);
        }
        base.OnFirstFrame();
        SetLine();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (Alive(m_BoundedTextNormalizer))
        {
            m_BoundedTextNormalizer.NormalizeTextDone -= SetLine;
        }
    }
}
