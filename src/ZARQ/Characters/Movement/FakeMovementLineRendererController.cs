using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>The trails that a vehicle draws.</summary>
public class FakeMovementLineRendererController : BaseCharacterController
{
    [Authored]
    protected List<FakeMovementLineRenderer> _lineRenderers = [];
}
