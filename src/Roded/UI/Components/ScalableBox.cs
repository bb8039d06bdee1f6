using System;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.UI.Components;

/// <summary>A box of three pieces that grows with its content: the ends keep their shape, and the middle is stretched.</summary>
public sealed class ScalableBox : SceneComponent
{
    /// <summary>Additional room, as a part of the content's size.</summary>
    public float ExtraPct = 0.2f;

    /// <summary>The content's size at first; 0 leaves the box as it is.</summary>
    public float DefaultSize;

    [Needed]
    public SceneObject LeftPiece;

    [Needed]
    public SceneObject MiddlePiece;

    [Needed]
    public SceneObject RightPiece;

    /// <summary>A point of the middle piece, where the piece on the growing side goes.</summary>
    [Needed]
    public Transform ExpendAnchor;

    public bool IsExpendingRight = true;

    /// <summary>The middle shows its picture once, however long it is, and not again and again.</summary>
    public bool StretchTexture;

    public bool ExpandVertically;

    private float _initialSize;
    private float _middleSize;

    public void UpdateBoxSize(float contentSize)
    {
        var target = contentSize * (1 + ExtraPct);
        var stretch = 0f;
        if (_initialSize < target)
        {
            stretch = (target - _initialSize) / _middleSize;
            if (!StretchTexture)
            {
                stretch = MathF.Ceiling(stretch);
                if (RendererOf(MiddlePiece)?.Material is { } material)
                {
                    material.SetTextureScale("_MainTex", new Vector2(stretch, material.GetTextureScale("_MainTex").Y));
                }
            }
        }
        MiddlePiece.Transform.LocalScale = MiddlePiece.Transform.LocalScale with { X = stretch };
        (IsExpendingRight ? RightPiece : LeftPiece).Transform.Position = ExpendAnchor.Position;
    }

    protected override void OnFirstFrame()
    {
        _initialSize = SizeOf(LeftPiece) + SizeOf(RightPiece);
        _middleSize = SizeOf(MiddlePiece);
        if (DefaultSize > 0)
        {
            UpdateBoxSize(DefaultSize);
        }
    }

    [AliveOrNull]
    private static Renderer RendererOf(SceneObject piece) => piece.GetComponentInChildren<Renderer>();

    private float SizeOf(SceneObject piece) => RendererOf(piece) is { } renderer ? renderer.Bounds.Size[ExpandVertically ? 1 : 0] : 0;
}
