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
}

/// <summary>Paints a mesh, of which it makes a copy while it plays.</summary>
public sealed class MeshFilterTrack : TimelineTrack<VertexColourClip>
{
    protected override TimelineBehaviour CreateBehaviour(TimelinePlayer player) => new MeshFilterMixer();
}

/// <summary>Gives the mesh that a track is bound to a copy of its own, and the old one back at the end.</summary>
public sealed class MeshFilterMixer : TimelineBehaviour;
