using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using Engine.Sound;

namespace ZARQ.GameScene;

/// <summary>
/// What a scene asks for by name in its first frame. It is named here too, so that it is read while the scene loads, and that
/// frame need not wait for it.
/// </summary>
public sealed class AssetsAtHand : SceneComponent
{
    [Authored]
    private List<Material> _materials = [];

    [Authored]
    private List<SoundClip> _sounds = [];

    public int Count => _materials.Count + _sounds.Count;
}
