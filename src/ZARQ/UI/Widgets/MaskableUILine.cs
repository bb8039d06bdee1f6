using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen;

namespace ZARQ.UI.Widgets;

/// <summary>A line on a canvas between two points, which are shares of its width and height. It is as thick across as it is told, however it leans.</summary>
public sealed class MaskableUILine : Graphic
{
    [Authored]
    private Vector2 _point1;

    [Authored]
    private Vector2 _point2;

    [Authored]
    private float _thickness;

    protected override void BuildMesh(FlatMesh mesh)
    {
        mesh.Use(null, Material);
        var first = mesh.Vertices.Count;
        AddEnd(mesh, _point1);
        AddEnd(mesh, _point2);
        mesh.Indices.AddRange([first, first + 1, first + 3, first + 3, first + 2, first]);
    }

    private void AddEnd(FlatMesh mesh, Vector2 point)
    {
        var place = Vector2.Scale(point, RectTransform.Rect.Size);
        var half = new Vector2(_thickness / 2, 0);
        mesh.Vertices.Add(new FlatVertex { Position = place - half, Color = Color });
        mesh.Vertices.Add(new FlatVertex { Position = place + half, Color = Color });
    }
}
