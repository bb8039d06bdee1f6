/*
 * Checks that a flat outline with a collider depth becomes a closed body that rays hit from six
 * sides, and that IsInside looks at the outline alone. The shape is filled first, and Refresh then
 * builds the collider that the rays meet.
 */
using Engine.Numbers;
using Engine.Physics;
using Roded.Mathematics;

namespace Roded.Tests.Mathematics;

public sealed class PolygonTests : RodedTest
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Thick_shapes_are_solid_from_all_sides(bool isReversed)
    {
        var shape = Make<MeshCollider>("Shape").AddComponent<Polygon>();
        shape.Vertices = [new(-1, -1, 0), new(1, -1, 0), new(1, 1, 0), new(-1, 1, 0)];
        if (isReversed)
        {
            shape.Vertices.Reverse();
        }
        // The outline runs from -1 to 1, and a depth of 2 does the same along Z, so each side lies
        // 1 from the middle.
        shape.UseColliderDepth = true;
        shape.ColliderDepth = 2;
        shape.Refresh();
        Vector3[] sides = [Vector3.Left, Vector3.Right, Vector3.Up, Vector3.Down, Vector3.Forward, Vector3.Back];
        Assert.All(sides, side =>
        {
            // Beside the seams between triangles.
            var from = side * 5 + new Vector3(0.1f, 0.2f, 0.3f);
            Assert.True(Queries.Ray(new Ray(from, -side), out var hit));
            Assert.Equal(1, Vector3.Dot(hit.Point, side), 3);
        });
        // Depth does not count here: a point at Z = 7 is still inside.
        Assert.True(shape.IsInside(new Vector3(0.9f, 0.9f, 7)));
        Assert.False(shape.IsInside(new Vector3(1.1f, 0, 0)));
    }
}
