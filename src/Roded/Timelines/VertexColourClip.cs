using System;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;

namespace Roded.Timeline.Rendering;

/// <summary>Paints the whole mesh in one colour while it lasts.</summary>
public sealed class VertexColourClip : TimelineClip
{
    public VertexColourBehaviour template = new();

    protected override TimelineBehaviour CreateBehaviour(TimelinePlayer player) => new VertexColourBehaviour { VertexColour = template.VertexColour };
}

/// <inheritdoc cref="VertexColourClip"/>
public sealed class VertexColourBehaviour : TimelineBehaviour
{
    public Color VertexColour;

    protected override void OnFrame()
    {
        if (GetBound<MeshRenderer>() is { Mesh: { } mesh } && (mesh.Colors.Length != mesh.Vertices.Length || mesh.Colors is [var first, ..] && first != (Color32)VertexColour))
        {
            var colors = new Color32[mesh.Vertices.Length];
            Array.Fill(colors, VertexColour);
            mesh.Colors = colors;
        }
    }
}

/// <summary>Colours a copy of a mesh while it plays.</summary>
public sealed class MeshFilterTrack : TimelineTrack<VertexColourClip>
{
    protected override TimelineBehaviour CreateBehaviour(TimelinePlayer player) => new MeshFilterMixer();
}

/// <summary>Gives what a track is bound to a mesh of its own, and the old one back at the end.</summary>
public sealed class MeshFilterMixer : TimelineBehaviour
{
    private MeshRenderer _target;
    private Mesh _original;
    private Mesh _copy;

    protected override void OnStarted()
    {
        _target = GetBound<MeshRenderer>();
        if (Alive(_target) && Alive(_target.Mesh))
        {
            _original = _target.Mesh;
            _target.Mesh = _copy = _original.Copy();
        }
    }

    protected override void OnTornDown()
    {
        if (Alive(_target) && Alive(_original))
        {
            _target.Mesh = _original;
        }
        Destroy(_copy);
        (_target, _original, _copy) = (null, null, null);
    }
}
