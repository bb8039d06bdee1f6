using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>Turns the treads of Nivka's plough with its speed.</summary>
public class NivkaTreadsController : BaseCharacterController
{
    [Authored]
    protected List<Renderer> m_ScrollRenderers = [];

    /// <summary>The texture that runs round.</summary>
    [Authored]
    protected string m_TextureName;

    /// <summary>Textures a second at full speed.</summary>
    [Authored]
    protected Vector2 m_MaxScrollSpeedABS;
}
