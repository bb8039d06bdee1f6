/*
 * Switches authored groups of scene objects on or off by their type. SetVisuals goes through the
 * groups and changes those whose type is in the given list; the others keep their state.
 */
using System;
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.Characters;

public enum eCharacterVisualType
{
    None = -1,
    WingTrail = 1,
    EngineTrail = 2,
    FakeWingTrail = 3,
    FakeEngineTrail = 4,
    LocalBasedEngineTrail = 5,
    LocalBasedWingTrail = 6,
}

/// <summary>Shows and hides groups of things on a pup.</summary>
public sealed class CharacterSetVisualsActiveController : BaseCharacterController
{
    [Authored]
    private List<CharacterSetVisualData> _visualDatas = [];

    public void SetVisuals(List<eCharacterVisualType> visualTypes, bool isActive)
    {
        foreach (var group in _visualDatas)
        {
            // Groups of the same type are switched together, and a type without a group is passed
            // over.
            if (visualTypes.Contains(group.VisualType))
            {
                group.AttachedVisuals.ForEach(visual => visual.SetActive(isActive));
            }
        }
    }
}

[Serializable]
public sealed class CharacterSetVisualData
{
    public eCharacterVisualType VisualType;
    public List<SceneObject> AttachedVisuals = [];
}
