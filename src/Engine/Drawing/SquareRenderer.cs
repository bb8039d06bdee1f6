namespace Engine.Drawing;

/// <summary>A flat picture that stands in the world, a metre high and wide, seen from both sides.</summary>
public sealed class SquareRenderer : MeshRenderer
{
    protected internal override void OnCreated()
    {
        base.OnCreated();
        Mesh = ParticleEmitter.s_square;
    }
}
