using System;
using System.Collections.Generic;
using Engine;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using ZARQ.Audio;
using ZARQ.Utilities;
using ColourablePieceData = ZARQ.WorldObjects.ColoringAssetHandler.ColourablePieceData;

namespace ZARQ.WorldObjects;

/// <summary>Fills a piece of a picture with the colour of the chosen pot, in a circle that grows from the finger.</summary>
public class ColorAndHighlightHandler : SceneComponent, IDisposable
{
    // Seconds.
    private const float REVEAL_TIME = 0.2f;
    private const float REVEAL_DELAY = 0.1f;

    private const float SIZE_MULTIPLIER = 1.1f;
    private const float COLOR_LIGHTEN_OFFSET = 0.25f;
    private const string TEXTURE_LERP_STRING = "_TextureLerp";
    private const string REVEAL_POINT_STRING = "_RevealPoint";
    private const string REVEAL_RADIUS_STRING = "_RevealRadius";
    private const string MainColor = "_Color";
    private const string MainTexture = "_MainTex";

    [Authored, Needed]
    private Material m_HighlightMaterial;

    /// <summary>How much of the circle is there, by the share of its time.</summary>
    [Authored]
    private Curve m_LayerRevealAnimationCurve = Curve.Linear(0, 0, 1, 1);

    /// <summary>The material of an empty piece that is pointed at.</summary>
    [Authored, Needed]
    private Material m_UncolouredSelectedMaterial;

    [Authored, Needed]
    private Material m_ColouredMaterial;

    [Authored, Needed]
    private Shader m_RevealShader;

    [Authored]
    private ParticleEmitter m_PaintingSplashParticle;

    [Authored]
    private ParticleEmitter m_ColorSplashParticle;

    [Authored]
    private List<string> m_OnColorSelectSFX = [];

    private readonly ManualUpdateTimer m_PieceRevealTimer = new(REVEAL_TIME);
    private readonly ManualUpdateTimer m_RevealDelayTimer = new(REVEAL_DELAY);
    private ColorSelectionController m_CurrentColorController;
    private PaintingActivityController m_ActivityController;
    private ColourablePieceData m_SelectedPiece;
    private ColourablePieceData m_HighlightedPiece;
    private Material m_PreviousMaterial;
    private Material m_PieceRevealMaterial;

    public bool CanColor => Alive(m_CurrentColorController);

    public Color SelectedColor => CanColor ? m_CurrentColorController.SelectedColor : default;

    public ColorSelectionController CurrentColorController
    {
        set
        {
            IfAlive(m_CurrentColorController)?.DeselectColor();
            m_CurrentColorController = value;
            if (!Alive(value))
            {
                return;
            }
            SFX.PlayRandom(m_OnColorSelectSFX);
            Splash(m_ColorSplashParticle, IfAlive(value.ColorSplashParent)?.Position ?? value.Transform.Position, value.SelectedColor);
        }
    }

    private IReadOnlyDictionary<PolygonCollider, ColourablePieceData> Pieces => m_ActivityController.PaintingAssetHandler.ColourablePieceDatas;

    public void Initialize(PaintingActivityController activity)
    {
        m_ActivityController = activity;
        m_HighlightMaterial = m_HighlightMaterial.Copy();
        m_PieceRevealTimer.OnUpdate = OnRevealUpdate;
        m_PieceRevealTimer.OnDone = OnRevealDone;
        m_RevealDelayTimer.OnDone = OnDelayDone;
        if (m_OnColorSelectSFX.Count == 0)
        {
            m_OnColorSelectSFX.Add("ZARQ_Paint_PaintSelect");
        }
    }

    public void Dispose()
    {
        Destroy(m_HighlightMaterial);
        Destroy(m_PieceRevealMaterial);
    }

    public void UpdateTimers(float deltaTime)
    {
        m_PieceRevealTimer.UpdateTimer(deltaTime);
        m_RevealDelayTimer.UpdateTimer(deltaTime);
    }

    public void HighlightPiece(PolygonCollider piece)
    {
        if (m_HighlightedPiece is not null && ReferenceEquals(m_HighlightedPiece.SvgObject.m_Collider, piece))
        {
            return;
        }
        ResetHighlightedPiece();
        if (Find(piece) is not { } found)
        {
            return;
        }
        m_HighlightedPiece = found;
        m_HighlightMaterial.SetColor(MainColor, SelectedColor);
        m_PreviousMaterial = found.SvgObject.m_Renderer.Material;
        found.SvgObject.m_Renderer.Material = m_HighlightMaterial;
    }

    public void ResetHighlightedPiece()
    {
        if (m_HighlightedPiece?.SvgObject.m_Renderer is { } renderer && Alive(renderer))
        {
            // The material of a circle that grew meanwhile is gone with it.
            renderer.Material = IfAlive(m_PreviousMaterial) ?? m_ColouredMaterial;
        }
        (m_HighlightedPiece, m_PreviousMaterial) = (null, null);
    }

    public bool IsSameColor(PolygonCollider piece) => Pieces.TryGetValue(piece, out var data) && data.CurrentColor == SelectedColor;

    public void ColorPiece(PolygonCollider piece, Vector3 touch)
    {
        ResetHighlightedPiece();
        FinishReveal();
        m_SelectedPiece = Find(piece);
        if (m_SelectedPiece is not { SvgObject: var drawn } selected)
        {
            return;
        }
        SFX.Play("ZARQ_Paint_PaintOn");
        if (Alive(m_PaintingSplashParticle))
        {
            Splash(m_PaintingSplashParticle, new Vector3(touch.X, touch.Y, m_PaintingSplashParticle.Transform.Position.Z), Lighten(SelectedColor));
        }
        m_PieceRevealMaterial = MakeRevealMaterial(touch, selected.CurrentColor);
        var wasUncoloured = drawn.IsUncoloured;
        drawn.Paint(SelectedColor);
        selected.CurrentColor = SelectedColor;
        selected.PieceSize = FindReach(drawn.m_Renderer.Bounds, touch) * SIZE_MULTIPLIER;
        if (wasUncoloured)
        {
            // Until the circle begins the piece still looks as before.
            drawn.m_Renderer.Material = m_PieceRevealMaterial;
            m_RevealDelayTimer.Start();
        }
        else
        {
            OnRevealDone();
        }
    }

    private static Color Lighten(Color color)
        => new(Maths.Clamp01(color.R + COLOR_LIGHTEN_OFFSET), Maths.Clamp01(color.G + COLOR_LIGHTEN_OFFSET), Maths.Clamp01(color.B + COLOR_LIGHTEN_OFFSET));

    // To the corner that is furthest away.
    private static float FindReach(Bounds bounds, Vector3 touch)
    {
        var way = touch - bounds.Center;
        return new Vector2(MathF.Abs(way.X) + bounds.Size.X / 2, MathF.Abs(way.Y) + bounds.Size.Y / 2).Length;
    }

    private static void Splash(ParticleEmitter splash, Vector3 at, Color color)
    {
        if (Alive(splash))
        {
            splash.Transform.Position = at;
            splash.StartColor = color;
            splash.Play();
        }
    }

    private ColourablePieceData Find(PolygonCollider piece)
    {
        if (Pieces.TryGetValue(piece, out var found))
        {
            return found;
        }
        EngineLog.Error("Piece isn't available in dictionary");
        return null;
    }

    private Material MakeRevealMaterial(Vector3 touch, Color before)
    {
        var made = new Material(m_RevealShader) { Name = "Reveal" };
        made.SetTexture(MainTexture, m_UncolouredSelectedMaterial.GetTexture(MainTexture));
        made.SetTextureOffset(MainTexture, m_UncolouredSelectedMaterial.GetTextureOffset(MainTexture));
        made.SetTextureScale(MainTexture, m_UncolouredSelectedMaterial.GetTextureScale(MainTexture));
        made.SetFloat(TEXTURE_LERP_STRING, 1);
        made.SetVector(REVEAL_POINT_STRING, new Vector4(touch.X, touch.Y, 0, 0));
        made.SetFloat(REVEAL_RADIUS_STRING, 0);
        made.SetColor(MainColor, before);
        return made;
    }

    /// <summary>Ends the colouring at once, for a caller who needs the finished picture.</summary>
    public void FinishReveal()
    {
        if (m_SelectedPiece is not null)
        {
            m_RevealDelayTimer.Stop();
            m_PieceRevealTimer.Stop();
            OnRevealDone();
        }
    }

    private void OnDelayDone() => m_PieceRevealTimer.Start();

    private void OnRevealUpdate()
    {
        if (m_SelectedPiece is not null)
        {
            m_PieceRevealMaterial.SetFloat(REVEAL_RADIUS_STRING, m_LayerRevealAnimationCurve.Evaluate(m_PieceRevealTimer.Ratio) * m_SelectedPiece.PieceSize);
        }
    }

    private void OnRevealDone()
    {
        if (m_SelectedPiece?.SvgObject.m_Renderer is { } renderer && Alive(renderer))
        {
            renderer.Material = m_ColouredMaterial;
        }
        Destroy(m_PieceRevealMaterial);
        (m_PieceRevealMaterial, m_SelectedPiece) = (null, null);
    }
}
