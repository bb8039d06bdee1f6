using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace Engine.Films;

/// <summary>
/// A film that fills the view of a camera, in front of everything or behind the objects before its player. Free borders
/// have the camera's background colour.
/// </summary>
internal sealed class FilmPlane(Camera camera, Transform? player) : IFlatSource
{
    private const float Nearest = 1e6f;

    private readonly FlatBatch _ground = new();
    private readonly FlatBatch _film = new();
    private readonly List<FlatBatch> _batches = [];

    public Camera Camera => camera;

    public bool IsNear => !Alive(player);

    public float Order => IsNear ? Nearest : 0;

    public Matrix World => Matrix.Place(camera.ViewportToWorld(new Vector3(0.5f, 0.5f, Distance)), camera.Transform.Rotation, Vector3.One);

    public IReadOnlyList<FlatBatch> Batches => _batches;

    private float Distance
        => Alive(player) ? System.Math.Clamp(camera.WorldToViewport(player.Position).Z, camera.Near * 1.01f, camera.Far * 0.99f) : camera.Near * 1.01f;

    public void Show(Texture picture, VideoAspectRatio mode, float alpha)
    {
        _batches.Clear();
        var distance = Distance;
        var view = camera.Transform.Rotation.Inverse * (camera.ViewportToWorld(new Vector3(1, 1, distance)) - camera.ViewportToWorld(new Vector3(0, 0, distance)));
        Fill(_ground, (Vector2)view, camera.Background with { A = alpha });
        Fill(_film, mode.Fit(new Vector2(picture.Width, picture.Height), (Vector2)view), Color.White with { A = alpha });
        _film.Texture = picture;
    }

    private void Fill(FlatBatch batch, Vector2 size, Color color)
    {
        batch.Vertices.Clear();
        batch.Indices.Clear();
        foreach (var corner in (System.ReadOnlySpan<Vector2>)[Vector2.Zero, new(0, 1), Vector2.One, new(1, 0)])
        {
            batch.Vertices.Add(new FlatVertex { Position = Vector2.Scale(corner - (Vector2.One / 2), size), TexCoord = corner, Color = color });
        }
        batch.Indices.AddRange([0, 1, 2, 0, 2, 3]);
        _batches.Add(batch);
    }
}
