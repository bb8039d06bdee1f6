using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using Engine.Sound;

namespace ZARQ.GameScene;

/// <summary>
/// Lists the assets that a scene loads by name in its first frame. They are loaded with the scene then, so that the first
/// frame doesn't have to wait.
/// </summary>
public sealed class AssetsAtHand : SceneComponent
{
    [Authored]
    private List<Material> _materials = [];

    [Authored]
    private List<SoundClip> _sounds = [];

    public int Count => _materials.Count + _sounds.Count;
}
