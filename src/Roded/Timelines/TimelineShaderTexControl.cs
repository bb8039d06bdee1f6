using Engine.Numbers;
using Engine.Objects;

namespace Roded.Timelines.AnimationHelpers;

/// <summary>When the renderers get their common material; stored by these numbers.</summary>
public enum TimelineTexInitializationLocation
{
    AtCreation = 0,
    AtStart = 1,
}

/// <summary>Moves and scales the picture on a surface as a timeline says.</summary>
public sealed class TimelineShaderTexControl : TimelineMaterialUser
{
    [Authored]
    private Vector2 _tiling = Vector2.One;

    [Authored]
    private Vector2 _offset;

    [Authored]
    private TimelineTexInitializationLocation _initilizationMode;

    protected override void OnCreated() => InitializeAt(TimelineTexInitializationLocation.AtCreation);

    protected override void OnFirstFrame() => InitializeAt(TimelineTexInitializationLocation.AtStart);

    protected override void OnFrame()
    {
        if (Alive(_material) && _material.Has(_shaderProperty))
        {
            _material.SetTextureScale(_shaderProperty, _tiling);
            _material.SetTextureOffset(_shaderProperty, _offset);
        }
    }

    private void InitializeAt(TimelineTexInitializationLocation moment)
    {
        if (_initilizationMode == moment)
        {
            InitializeRenderers();
        }
    }
}
