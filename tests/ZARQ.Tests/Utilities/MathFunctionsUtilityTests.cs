using Engine.Numbers;
using ZARQ.Utilities;

namespace ZARQ.Tests.Utilities;

public sealed class MathFunctionsUtilityTests
{
    [Theory]
    [InlineData(-1, 5, 4)]
    [InlineData(7, 5, 2)]
    [InlineData(3, 0, 3)]
    public void The_rest_has_the_sign_of_the_divisor(int value, int n, int rest) => Assert.Equal(rest, MathFunctionsUtility.Modulo(value, n));

    [Fact]
    public void Points_know_their_place_beside_lines()
    {
        Vector3 start = Vector3.Zero, end = new(2, 0, 0);
        Assert.Equal(0, MathFunctionsUtility.PointOnWhichSideOfLineSegment(start, end, new(1, 0, 0)));
        Assert.Equal(2, MathFunctionsUtility.PointOnWhichSideOfLineSegment(start, end, new(3, 0, 0)));
        Assert.Equal(1, MathFunctionsUtility.PointOnWhichSideOfLineSegment(start, end, new(-1, 0, 0)));
        Assert.True(MathFunctionsUtility.IsCBetweenAB(start, end, new(1, 5, 0)));
        Assert.False(MathFunctionsUtility.IsCBetweenAB(start, end, new(3, 0, 0)));
        Assert.True(MathFunctionsUtility.ClosestPointsOnTwoLines(out _, out var second, start, Vector3.Right, new(0, 1, 5), Vector3.Forward));
        Assert.True(new Vector3(0, 1, 0) == second);
        Assert.True(new Vector3(1, 3, 1) == MathFunctionsUtility.PointOnCircle(2, 90, Vector3.One));
    }
}
