using Engine.Numbers;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>Many small short-lived pictures: puffs, splashes, confetti.</summary>
public sealed class ParticleEmitter : Renderer
{
    /// <summary>Still sending out new ones.</summary>
    public bool IsEmitting { get; private set; }

    /// <summary>Sending out new ones, or some still live.</summary>
    public bool IsAlive => IsEmitting || Count > 0;

    public int Count => 0;

    [Authored]
    public Color StartColor { get; set; } = Color.White;

    public void Play(bool withChildren = true)
    {
    }

    /// <summary>Living ones end in peace, unless they are cleared away.</summary>
    public void Stop(bool withChildren = true, bool clear = false)
    {
    }

    public void Emit(int count)
    {
    }
}
