/*
 * Checks the evaluator for typed sums, the meeting points of lines, and the cutting of outlines
 * into triangles. The tests call static methods or make small values, so they share no state and
 * need no order.
 */
using System;
using Engine.Numbers;
using Roded.Mathematics;

namespace Roded.Tests.Mathematics;

public sealed class MathematicsTests
{
    /// <summary>
    /// Powers are taken from the left: 2^3^2 is 8^2 = 64, not 512. A comma is a decimal point,
    /// blanks vanish ("2 3" is 23), and unknown letters and unclosed brackets are passed over. A
    /// division by zero makes the whole result 0, even with +1 behind it.
    /// </summary>
    [Theory]
    [InlineData("2+3*4", 14)]
    [InlineData("(2+3)*4", 20)]
    [InlineData("8-3-2", 3)]
    [InlineData("10/4", 2.5)]
    [InlineData("2^3^2", 64)]
    [InlineData("-3*-2", 6)]
    [InlineData("2*(3+4)-5", 9)]
    [InlineData("(1)-2", -1)]
    [InlineData("1,5*2", 3)]
    [InlineData("2 3+1", 24)]
    [InlineData("10/0+1", 0)]
    [InlineData("((2)", 2)]
    [InlineData("2x+1", 3)]
    [InlineData("3+4*2/(1-5)^2^3", 3.0019531)]
    public void Sums_come_out(string sum, double result) => Assert.Equal(result, MathEvaluator.EvaluateEquation(sum), 4);

    [Fact]
    public void Operators_go_behind_their_numbers()
    {
        Assert.Equal("3 4 2 * 1 5 - 2 ^ 3 ^ / + ", MathEvaluator.ConvertInfixToPostfix("3+4*2/(1-5)^2^3"));
        Assert.Throws<InvalidOperationException>(() => MathEvaluator.EvaluateEquation("1.5.2+1"));
    }

    /// <summary>
    /// The upright line has no single height at x = 1, so GetY gives infinity, yet its crossing
    /// with y = 2x is found at (1, 2). Parallel lines give NaN.
    /// </summary>
    [Fact]
    public void Lines_meet_or_say_that_they_do_not()
    {
        var upright = new Line(new(1, 0), new(1, 5));
        Assert.True(upright.IsVertical);
        Assert.Equal(float.PositiveInfinity, upright.GetY(1));
        Assert.Equal(new Vector2(1, 2), Line.GetIntersection(upright, new Line(new(0, 0), new(1, 2))));
        Assert.Equal(new Vector2(1, 1), Line.GetIntersection(new(0, 0), new(2, 2), new(0, 2), new(2, 0)));
        Assert.True(float.IsNaN(Line.GetIntersection(new(0, 0), new(1, 1), new(0, 1), new(1, 2)).X));
    }

    /// <summary>
    /// Four corners make two triangles, so six indices. Points on one line enclose nothing and give
    /// null.
    /// </summary>
    [Fact]
    public void Outlines_are_cut_into_triangles_whichever_way_they_run()
    {
        Vector2[] square = [new(0, 0), new(1, 0), new(1, 1), new(0, 1)];
        Assert.Equal(6, Polygon.Triangulate(square).Length);
        Array.Reverse(square);
        Assert.Equal(6, Polygon.Triangulate(square).Length);
        Assert.Null(Polygon.Triangulate([new(0, 0), new(1, 1), new(2, 2)]));
        // An arrow head: its notch must stay outside.
        Vector2[] arrow = [new(0, 0), new(4, 2), new(0, 4), new(1, 2)];
        // The outer triangle has 8 and the notch 2, so 6 is right. Areas are added without their
        // sign, so a cut across the notch would give 8 + 2 = 10.
        var area = 0f;
        var triangles = Polygon.Triangulate(arrow);
        for (var i = 0; i < triangles.Length; i += 3)
        {
            Vector2 a = arrow[triangles[i]], b = arrow[triangles[i + 1]], c = arrow[triangles[i + 2]];
            area += MathF.Abs((b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X)) / 2;
        }
        Assert.Equal(6, area, 4);
    }
}
