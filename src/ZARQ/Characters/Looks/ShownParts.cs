using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>Parts of a model that can only be seen while this is on: a hat, a ladder, a driver.</summary>
public sealed class ShownParts : SceneComponent
{
    // Too small to be seen, but with a way back.
    private const float HIDDEN_SIZE = 0.001f;

    [Authored]
    private List<Transform> _parts = [];

    private Vector3[] _sizes;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        SetSize(1);
    }

    protected override void OnDisabled()
    {
        SetSize(HIDDEN_SIZE);
        base.OnDisabled();
    }

    private void SetSize(float size)
    {
        _sizes ??= [.. _parts.ConvertAll(static part => part.LocalScale)];
        for (var i = 0; i < _parts.Count; i++)
        {
            IfAlive(_parts[i])?.LocalScale = _sizes[i] * size;
        }
    }
}
