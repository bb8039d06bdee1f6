using System.Linq;
using Engine.Numbers;
using Engine.Physics;
using Engine.Screen.Pages;
using ZARQ.Utilities;

namespace ZARQ.Tests.Debugging;

public sealed class GizmoTests : GameTest
{
    [Fact]
    public void A_triangle_has_three_lines_beside_the_place_of_its_object()
    {
        var triangle = Make<PolygonCollider>();
        triangle.Transform.Position = new Vector3(10, 0, 5);
        triangle.Paths = [[new(0, 0), new(1, 0), new(0, 1)]];
        GizmosUtility.DrawPolygonCollider(triangle, Color.Red);
        Assert.Equal(3, Gizmos.Lines.Count);
        Assert.Contains(new GizmoLine(new Vector3(10, 0, 5), new Vector3(11, 0, 5), Color.Red), Gizmos.Lines);
    }

    [Fact]
    public void A_box_is_drawn_where_it_stands_and_gone_in_the_next_frame()
    {
        var box = Make<BoxCollider>();
        (box.Center, box.Size) = (new Vector3(0, 1, 0), new Vector3(2, 2, 2));
        box.Transform.SetPose(new Vector3(5, 0, 0), Quaternion.FromEuler(0, 90, 0));
        box.Transform.LocalScale = new Vector3(1, 1, 3);
        GizmosUtility.DrawBoxCollider(Color.Green, box, 0.5f);
        var corners = Gizmos.Lines.Select(static line => line.From).ToList();
        Assert.Equal((2f, 8f, 0f, 2f), (Round(corners.Min(static at => at.X)), Round(corners.Max(static at => at.X)), Round(corners.Min(static at => at.Y)), Round(corners.Max(static at => at.Y))));
        Assert.Equal(6, Gizmos.FaceCount);
        Frames(1);
        Assert.Empty(Gizmos.Lines);

        static float Round(float number) => System.MathF.Round(number, 3) + 0;
    }
}
