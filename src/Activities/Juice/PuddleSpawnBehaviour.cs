using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Services;
using ZARQ.Services.Core;

namespace ZARQ.WorldObjects;

/// <summary>Lets a blob of juice fly off, which makes a puddle.</summary>
public sealed class PuddleSpawnBehaviour : WorldObjectBehavior
{
    [Authored, Needed]
    private FruitPuddleController _puddle;

    /// <summary>The start of the blob's flight.</summary>
    [Authored, Needed]
    private Transform _spawnAnchor;

    [Authored, Needed]
    private Transform _puddleAnchor;

    [Authored]
    private Color _color = Color.White;

    public void SetColor(Color colour) => _color = colour;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        _puddle.ShowWithProjectile(_puddleAnchor, _spawnAnchor, _color);
    }
}

/// <summary>Chooses the colour of a puddle to come, and shows it before. Those that share a bag don't repeat one until all have come.</summary>
public sealed class PuddleSpawnColorController : SceneComponent
{
    [Authored]
    private PuddleSpawnBehaviour _puddleSpawnBehaviour;

    [Authored]
    private List<MeshRenderer> _meshes = [];

    [Authored]
    private List<ParticleEmitter> _particles = [];

    [Authored]
    private List<Color> _colors = [];

    [Authored]
    private bool _useRandomBag = true;

    [Authored]
    private string _randomBagName = "PuddleBagName";

    private readonly List<Material> _meshMaterialCopy = [];
    private Color _selectedColor = Color.White;

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        if (_colors.Count == 0)
        {
            return;
        }
        _selectedColor = _colors[ChooseIndex()];
        foreach (var mesh in _meshes)
        {
            if (Locator.Get<MaterialDuplicator>() is { } duplicator)
            {
                var copy = duplicator.DuplicateMaterial(mesh.SharedMaterials[0], mesh.SceneObject.InstanceId.ToString(CultureInfo.InvariantCulture));
                copy.SetColor("_Color", _selectedColor);
                mesh.SharedMaterials = [copy];
                _meshMaterialCopy.Add(copy);
            }
        }
        _particles.ForEach(particles => particles.StartColor = _selectedColor);
        IfAlive(_puddleSpawnBehaviour)?.SetColor(_selectedColor);
    }

    protected override void OnDestroyed()
    {
        _meshes.ForEach(static mesh => IfAlive(mesh)?.SceneObject.SetActive(false));
        _meshMaterialCopy.ForEach(static copy => Locator.Get<MaterialDuplicator>()?.DeleteMaterial(copy));
        base.OnDestroyed();
    }

    private int ChooseIndex()
    {
        if (!_useRandomBag || Locator.Get<RandomBagService>() is not { } bags)
        {
            return SharedRandom.Range(0, _colors.Count);
        }
        if (!bags.Contains(_randomBagName))
        {
            bags.TryAdd(_randomBagName, Enumerable.Range(0, _colors.Count).Select(static index => index.ToString(CultureInfo.InvariantCulture)).ToList());
        }
        return int.TryParse(bags.GetNext<string>(_randomBagName), CultureInfo.InvariantCulture, out var next) && next < _colors.Count ? next : SharedRandom.Range(0, _colors.Count);
    }
}
