using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>The trails that a vehicle draws.</summary>
public class FakeMovementLineRendererController : BaseCharacterController
{
    [Authored]
    private List<FakeMovementLineRenderer> _lineRenderers = [];

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        foreach (var line in _lineRenderers)
        {
            line.Initialize(character.Transform);
        }
    }

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        foreach (var line in _lineRenderers)
        {
            line.UpdateRenderer();
        }
    }
}
