/*
 * Picks the nearest usable control in a direction, for moving the selection by keys. Each
 * directional method builds a QuadrantInfo from two corners of the control and a direction, and
 * FindNearest goes through the candidates once, keeping the closest that LiesIn accepts. Distance
 * is measured between the positions of the transforms, on X and Y only, while the sideways limits
 * start from the corners. The result is null when nothing qualifies.
 */
using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Controls;

namespace Roded.UI.Navigation;

public enum SelectableDirection
{
    Up = 0,
    Down = 1,
    Left = 2,
    Right = 3,
}

/// <summary>The edge of a control on one side, as seen from its middle.</summary>
public record struct QuadrantInfo(Vector3 LeftCorner, Vector3 RightCorner, Vector3 Direction);

/// <summary>Finds the control that a key should lead to.</summary>
public static class SelectableExtensions
{
    /// <summary>
    /// These follow the order in which GetCorners fills its span: clockwise from the bottom left.
    /// </summary>
    private const int BottomLeftCornerIndex = 0;
    private const int TopLeftCornerIndex = 1;
    private const int TopRightCornerIndex = 2;
    private const int BottomRightCornerIndex = 3;

    [AliveOrNull]
    public static Selectable FindSelectableOnUp(this Selectable self, IEnumerable<Selectable> candidates)
        => self.FindNearestSelectableInQuadrant(candidates, Edge(self, TopLeftCornerIndex, TopRightCornerIndex, new Vector3(0, 1, 0)));

    /// <summary>
    /// Left and right are meant as seen when looking along the direction. Looking down, the left
    /// corner is therefore the bottom right one; swapping the two would turn the limits in LiesIn
    /// around.
    /// </summary>
    [AliveOrNull]
    public static Selectable FindSelectableOnDown(this Selectable self, IEnumerable<Selectable> candidates)
        => self.FindNearestSelectableInQuadrant(candidates, Edge(self, BottomRightCornerIndex, BottomLeftCornerIndex, new Vector3(0, -1, 0)));

    [AliveOrNull]
    public static Selectable FindSelectableOnLeft(this Selectable self, IEnumerable<Selectable> candidates)
        => self.FindNearestSelectableInQuadrant(candidates, Edge(self, BottomLeftCornerIndex, TopLeftCornerIndex, new Vector3(-1, 0, 0)));

    [AliveOrNull]
    public static Selectable FindSelectableOnRight(this Selectable self, IEnumerable<Selectable> candidates)
        => self.FindNearestSelectableInQuadrant(candidates, Edge(self, TopRightCornerIndex, BottomRightCornerIndex, new Vector3(1, 0, 0)));

    [AliveOrNull]
    public static Selectable FindNearestSelectable(this Selectable self, IEnumerable<Selectable> candidates, SelectableDirection direction) => direction switch
    {
        SelectableDirection.Up => self.FindSelectableOnUp(candidates),
        SelectableDirection.Down => self.FindSelectableOnDown(candidates),
        SelectableDirection.Left => self.FindSelectableOnLeft(candidates),
        SelectableDirection.Right => self.FindSelectableOnRight(candidates),
        _ => null,
    };

    /// <summary>The nearest one, wherever it lies.</summary>
    [AliveOrNull]
    public static Selectable FindNearestSelectable(this Selectable self, IEnumerable<Selectable> candidates) => FindNearest(self, candidates, null);

    /// <summary>The nearest one ahead of the edge, in a space that widens by 45 degrees on both sides.</summary>
    [AliveOrNull]
    public static Selectable FindNearestSelectableInQuadrant(this Selectable self, IEnumerable<Selectable> candidates, QuadrantInfo quadrant)
        => FindNearest(self, candidates, quadrant);

    /// <summary>In degrees, seen flat; positive when the second lies clockwise from the first.</summary>
    public static float GetSignedAngle(Vector3 from, Vector3 to)
        => -Vector3.SignedAngle(new Vector3(from.X, from.Y, 0), new Vector3(to.X, to.Y, 0), Vector3.Forward);

    /// <summary>
    /// The control has to sit on a RectTransform, as the cast fails for any other Transform.
    /// </summary>
    private static QuadrantInfo Edge(Selectable control, int left, int right, Vector3 direction)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        ((RectTransform)control.Transform).GetCorners(corners);
        return new QuadrantInfo(corners[left], corners[right], direction);
    }

    private static Selectable FindNearest(Selectable self, IEnumerable<Selectable> candidates, QuadrantInfo? quadrant)
    {
        Selectable best = null;
        var bestDistance = float.MaxValue;
        var place = self.Transform.Position;
        foreach (var candidate in candidates)
        {
            // The candidates usually include the control itself, which would win at distance 0 if
            // it weren't skipped.
            if (!Alive(candidate) || candidate == self || !candidate.SceneObject.ActiveInHierarchy || candidate.Navigation.Mode == NavigationMode.None)
            {
                continue;
            }
            var at = candidate.Transform.Position;
            var distance = new Vector2(at.X - place.X, at.Y - place.Y).Length;
            // The cheap distance test comes first, so angles are computed only for a candidate
            // that would win. Of two at the same distance the earlier one stays. Without a
            // quadrant the direction doesn't matter.
            if (distance < bestDistance && (quadrant is not { } ahead || LiesIn(ahead, place, at)))
            {
                (best, bestDistance) = (candidate, distance);
            }
        }
        return best;
    }

    /// <summary>
    /// A candidate must not lie behind the middle, nor more than 45 degrees outside either corner.
    /// Take Up, a middle at (0, 0) and corners at (-50, 20) and (50, 20). A candidate at (80, 60)
    /// is 30 right of and 40 above the right corner, about 37 degrees, and passes. One at (120, 60)
    /// is 70 right and 40 above, about 60 degrees, and fails.
    /// </summary>
    private static bool LiesIn(QuadrantInfo ahead, Vector3 from, Vector3 at)
        => MathF.Abs(GetSignedAngle(ahead.Direction, at - from)) <= 90 && GetSignedAngle(ahead.Direction, at - ahead.LeftCorner) >= -45
            && GetSignedAngle(ahead.Direction, at - ahead.RightCorner) <= 45;
}
