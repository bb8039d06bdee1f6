using Engine.Numbers;
using Engine.Objects;

namespace Roded.Videos.Output.Video;

/// <summary>A flat thing, such as a screen or a wall, as large as the film may be.</summary>
public sealed class MeshRendererVideoTarget : RendererVideoTarget
{
    [Authored]
    private Transform _transform;

    protected override void OnCreated() => _transform = GetRenderer() is { } renderer ? renderer.Transform : _transform;

    protected override Vector2 GetTargetSize() => Alive(_transform) ? (Vector2)_transform.LocalScale : Vector2.Zero;

    protected override void SetScaledSize(Vector2 size)
    {
        if (Alive(_transform))
        {
            _transform.LocalScale = new Vector3(size.X, size.Y, _transform.LocalScale.Z);
        }
    }
}
