/*
 * Checks BezierPath on shapes whose results can be worked out by hand. Straight builds a line from
 * 0 to 3 along X, and calls UpdateLength and then PreCalculatePoints, which fills PathPoints. A
 * test that changes the distance or the definition afterwards has to call PreCalculatePoints again
 * before it looks at them.
 */
using Engine.Numbers;
using Roded.Curves;

namespace Roded.Tests.Curves;

public sealed class BezierPathTests
{
    /// <summary>
    /// The control points lie evenly on the line, so X is simply three times the curve's parameter.
    /// </summary>
    private static BezierPath Straight(CurveDefinition definition)
    {
        var path = new BezierPath
        {
            Points = [new(0, 0, 0), new(1, 0, 0), new(2, 0, 0), new(3, 0, 0)],
            CurveDefinition = definition,
        };
        path.UpdateLength();
        path.PreCalculatePoints();
        return path;
    }

    [Fact]
    public void A_ratio_gives_a_place_and_a_place_its_ratio()
    {
        var path = Straight(CurveDefinition.Legacy);
        Assert.Equal(2.97f, path.Length, 3);
        Assert.Equal(51, path.PathPoints.Count);
        // Half of the measured length of 2.97 is 1.485, whereas a ratio of 1 gives the true end at
        // 3 and one below 0 the start.
        Assert.Equal(1.485f, path.GetPointOnPath(0.5f, PathSpace.Self).X, 3);
        Assert.Equal(3, path.GetPointOnPath(1, PathSpace.Self).X);
        Assert.Equal(0, path.GetPointOnPath(-1, PathSpace.Self).X);
        Assert.Equal(1, path.GetNearestPoint(new(3, 5, 0), 0.01f, PathSpace.Self));
        Assert.Equal(0, path.GetNearestPoint(new(-1, 0, 0), 0.01f, PathSpace.Self));
    }

    [Fact]
    public void Points_can_stand_at_even_distances()
    {
        var path = Straight(CurveDefinition.Distance);
        Assert.Equal(4, path.PathPoints.Count);
        Assert.Equal(1, path.PathPoints[1].X, 4);
        path.SegmentCount = 3;
        path.CurveDefinition = CurveDefinition.Segment;
        path.PreCalculatePoints();
        // The length shared among the segments: 2.97 / 3 = 0.99.
        Assert.Equal(0.99f, path.PointDistance, 3);

        // Steps too small to lead anywhere must come to an end all the same.
        path.PointDistance = 1e-9f;
        path.CurveDefinition = CurveDefinition.Distance;
        path.PreCalculatePoints();
        Assert.Equal(3, path.PathPoints[^1].X);
    }

    /// <summary>
    /// The last index stays just short of the end at 3: 299 * 0.01 is 2.99, 199 * 0.015 is 2.985
    /// and 74 * 0.04 is 2.96.
    /// </summary>
    [Theory]
    [InlineData(0.01f, 299)]
    [InlineData(0.015f, 199)]
    [InlineData(0.04f, 74)]
    public void Even_distances_need_not_fit_the_samples(float distance, int last)
    {
        var path = Straight(CurveDefinition.Distance);
        path.PointDistance = distance;
        path.PreCalculatePoints();
        for (var i = 0; i <= last; i++)
        {
            Assert.Equal(i * distance, path.PathPoints[i].X, 3);
        }
    }

    [Fact]
    public void An_anchor_can_be_added_without_changing_the_shape()
    {
        var path = new BezierPath { Points = [new(0, 0, 0), new(0, 4, 0), new(4, 4, 0), new(4, 0, 0)] };
        // The new anchor goes to the curve's nearest place, not to the point given: the middle is
        // at X (3 * 4 + 4) / 8 = 2 and Y (3 * 4 + 3 * 4) / 8 = 3. Splitting there turns four
        // points into seven, with the anchor at index 3.
        path.Add(new(2, 9, 0));
        Assert.Equal(7, path.Points.Count);
        Assert.True(Vector3.Distance(new(2, 3, 0), path.Points[3]) < 0.01f, path.Points[3].ToString());
        path.Reduce();
        Assert.Equal(4, path.Points.Count);
        // Four points are the least a path keeps, so this call changes nothing.
        path.Reduce();
        Assert.Equal(4, path.Points.Count);
    }

    [Fact]
    public void Two_places_make_an_arc()
    {
        var path = Straight(CurveDefinition.Legacy);
        path.GenerateFourPointBezier([new(0, 0, 0), new(4, 0, 0)], 3, PathSpace.Self);
        // The numbers fit a single control point at (2, 3), above the middle: two thirds of the
        // way to it from either end gives (4/3, 2) and (8/3, 2).
        Assert.True(new Vector3(4 / 3f, 2, 0) == path.Points[1]);
        Assert.True(new Vector3(8 / 3f, 2, 0) == path.Points[2]);
    }
}
