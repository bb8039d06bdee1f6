/*
 * Checks the engine's vectors, turns, boxes, matrices, random numbers, curves and colours against
 * known values or by undoing an operation and comparing with the start. The tests call these types
 * directly and run no frames. Computed floats are mostly compared with a tolerance, because
 * rounding changes their last digits. The random test works on state shared through SharedRandom,
 * so it seeds that state first.
 */
using Engine.Numbers;

namespace Engine.Tests.Numbers;

public sealed class NumbersTests
{
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(30, 200, 350)]
    [InlineData(80, 10, 20)]
    [InlineData(300, 45, 90)]
    [InlineData(90, 30, 0)]
    [InlineData(270, 120, 0)]
    public void Angles_survive_being_a_turn(float x, float y, float z)
    {
        var turn = Quaternion.FromEuler(x, y, z);
        Assert.True(Quaternion.Angle(turn, Quaternion.FromEuler(turn.Euler)) < 0.2f, turn.Euler.ToString());
        // At x = 90 and 270 forward points straight down or up, y and z turn about the same axis,
        // and many pairs give one turn. There only the turn can be compared; elsewhere the angles
        // themselves must come back.
        if (x is < 89 or > 271)
        {
            Assert.Equal(x, turn.Euler.X, 1);
            Assert.Equal(y, turn.Euler.Y, 1);
            Assert.Equal(z, turn.Euler.Z, 1);
        }
    }

    /// <summary>
    /// The second vector is a way, not an end point: from z = -5, 3 ahead stops at -2, short of the
    /// box. Starting inside counts as crossed.
    /// </summary>
    [Theory]
    [InlineData(0, -5, 10, true)]
    [InlineData(0, 5, -10, true)]
    [InlineData(0, 0, 0.1f, true)]
    [InlineData(0, -5, 3, false)]
    [InlineData(0, -5, -10, false)]
    [InlineData(2, -5, 10, false)]
    public void A_box_stands_between_two_places_or_beside_or_behind_them(float x, float z, float ahead, bool isCrossed)
        => Assert.Equal(isCrossed, new Bounds(Vector3.Zero, Vector3.One * 2).IsCrossed(new Vector3(x, 0.5f, z), Vector3.Forward * ahead));

    [Fact]
    public void The_world_is_left_handed()
    {
        Assert.Equal(Vector3.Right, Vector3.Cross(Vector3.Up, Vector3.Forward));
        Assert.True(Vector3.Right == Quaternion.FromEuler(0, 90, 0) * Vector3.Forward);
        Assert.True(Vector3.Down == Quaternion.FromEuler(90, 0, 0) * Vector3.Forward);
        Assert.True(Vector3.Right == Quaternion.Look(Vector3.Back) * Vector3.Left);
    }

    [Fact]
    public void Near_places_are_equal_short_directions_are_none_and_no_point_equals_nothing()
    {
        // A gap of 0.000009 is equal and one of 0.00002 is not, so the tolerance of == lies
        // between them.
        Assert.True(new Vector3(1, 0) == new Vector3(1.000009f, 0));
        Assert.False(new Vector3(1, 0) == new Vector3(1.00002f, 0));
        Assert.Equal(Vector3.Zero, new Vector3(1e-5f, 0).Normalized);
        Assert.Equal(1, new Vector3(2e-5f, 0).Normalized.X, 5);
        Assert.True(Vector3.NoPoint.IsNoPoint);
        // NoPoint is unequal even to itself, so code has to ask IsNoPoint instead of comparing.
        Assert.False(Vector3.NoPoint == Vector3.NoPoint);
    }

    [Fact]
    public void A_placement_and_its_inverse_cancel_out()
    {
        var place = Matrix.Place(new(3, -2, 5), Quaternion.FromEuler(20, 130, 75), new(2, 0.5f, -1));
        var point = new Vector3(0.3f, 7, -4);
        Assert.True(Vector3.Distance(point, place.Inverse.Point(place.Point(point))) < 1e-4f);
        Assert.True(Vector3.Distance(place.Point(point), (place * Matrix.Identity).Point(point)) < 1e-4f);
    }

    [Fact]
    public void Random_numbers_repeat_from_a_state_and_keep_to_their_ends()
    {
        SharedRandom.Seed(5);
        var state = SharedRandom.Current;
        var first = SharedRandom.Range(0, 1000);
        var seen = new bool[3];
        for (var i = 0; i < 1000; i++)
        {
            // Whole-number ranges leave out their upper end: a 3 would fall outside the array.
            seen[SharedRandom.Range(0, 3)] = true;
            Assert.InRange(SharedRandom.Range(-2f, 3f), -2f, 3f);
        }
        Assert.All(seen, Assert.True);
        Assert.Equal(4, SharedRandom.Range(4, 4));
        SharedRandom.Current = state;
        Assert.Equal(first, SharedRandom.Range(0, 1000));
    }

    [Fact]
    public void Curves_go_through_their_keys_and_on_as_told()
    {
        var curve = Curve.Linear(0, 0, 2, 4);
        Assert.Equal(1, curve.Evaluate(0.5f), 4);
        Assert.Equal(4, curve.Evaluate(9), 4);
        curve.After = CurveEnds.Loop;
        // Time 2.5 wraps to 0.5 in a loop, which gives 1; in ping-pong it runs back to 1.5, which
        // gives 3.
        Assert.Equal(1, curve.Evaluate(2.5f), 3);
        curve.After = CurveEnds.PingPong;
        Assert.Equal(3, curve.Evaluate(2.5f), 3);
    }

    [Fact]
    public void Colours_read_back_what_they_write()
    {
        Assert.True(Color.TryParse("#ff800040", out var color));
        Assert.Equal("#ff800040", color.ToString());
        Assert.False(Color.TryParse("#12345", out _));
    }
}
