using Engine.Device;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;

namespace ZARQ.WorldObjects;

/// <summary>Finds the piece of a picture under a finger.</summary>
public class PaintingTouchableBehavior : WorldObjectTouchableBehavior
{
    public const float BASE_SCREEN_HEIGHT = 768;

    /// <summary>How far a finger may miss a piece, in dots of a screen as high as <see cref="BASE_SCREEN_HEIGHT"/>.</summary>
    [Authored]
    private float m_TouchDetectionRadius = 15;

    [AliveOrNull]
    private PaintingActivityController PaintingActivityController => CurrentWorldObject?.GetController<PaintingActivityController>();

    public override void OnTouchTapped()
    {
        base.OnTouchTapped();
        CheckUserInput(CurrentWorldObject.WorldObjectTouchReceiver.TouchEvent.Position, colorPiece: true);
    }

    /// <param name="colorPiece">Else it is only shown which one would be coloured.</param>
    public void CheckUserInput(Vector2 screenPosition, bool colorPiece)
    {
        var camera = PaintingActivityController.GameCamera;
        Vector2 at = camera.ScreenToWorld(screenPosition);
        Vector2 edge = camera.ScreenToWorld(screenPosition + new Vector2(m_TouchDetectionRadius * GetScreenHeightMultiplier(), 0));
        if (FindPiece(at, (edge - at).Length) is { } piece)
        {
            ColorOrHighlightPiece(piece, at, colorPiece);
        }
        else
        {
            PaintingActivityController.ResetHighlightedPiece();
        }
    }

    public void ColorOrHighlightPiece(PolygonCollider piece, Vector3 position, bool colorPiece)
    {
        if (colorPiece)
        {
            PaintingActivityController.ColorPiece(piece, position);
        }
        else
        {
            PaintingActivityController.HighlightPiece(piece);
        }
    }

    // The one below the finger, else the nearest within its reach.
    [AliveOrNull]
    private PolygonCollider FindPiece(Vector2 at, float reach)
    {
        var nearest = default(PolygonCollider);
        foreach (var piece in PaintingActivityController.PaintingAssetHandler.ColourablePieceDatas.Keys)
        {
            if (!Alive(piece) || !piece.IsActiveAndEnabled)
            {
                continue;
            }
            if (piece.Contains(at))
            {
                return piece;
            }
            var distance = (piece.ClosestPoint(at) - at).Length;
            if (distance <= reach)
            {
                (nearest, reach) = (piece, distance);
            }
        }
        return nearest;
    }

    private static float GetScreenHeightMultiplier() => Window.Height / BASE_SCREEN_HEIGHT;
}
