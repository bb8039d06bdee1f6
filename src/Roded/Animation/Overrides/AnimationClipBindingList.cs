/*
 * Keeps clips with their replacements as pairs in a list, and searches it from the front for a
 * key.
 */
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;

namespace Roded.Animation.Overrides;

/// <summary>Clips, each with the clip that replaces it, or null.</summary>
public sealed class AnimationClipBindingList : List<KeyValuePair<AnimationClip, AnimationClip>>
{
    public AnimationClipBindingList()
    {
    }

    public AnimationClipBindingList(int capacity) : base(capacity)
    {
    }

    [AliveOrNull]
    public AnimationClip GetValue(AnimationClip key)
    {
        ThrowIfMissing(key);
        // No match gives an empty pair, thus null.
        return IfAlive(Find(pair => pair.Key == key).Value);
    }
}
