using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.WorldObjects;

namespace ZARQ.PatternGeneration;

/// <summary>Things to collect that belong together. When all have been taken, another one appears.</summary>
public class PatternController : WorldObjectBaseController
{
    [Authored]
    private List<WorldObject> _collectables = [];

    [Authored]
    private bool _spawnComboWO;

    [Authored]
    private WorldObject _comboCollectable;

    /// <summary>More things, which only rotate with the others.</summary>
    [Authored]
    private List<WorldObject> _extraCollectables = [];

    private int _currentCollected;

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        _currentCollected = 0;
        Hear<CollectableEvent>(OnCollected);
    }

    /// <param name="eulerRotation">In degrees, in world space.</param>
    public void UpdateObjectRotation(Vector3 eulerRotation)
    {
        foreach (var thing in (IEnumerable<WorldObject>)[.. _collectables, _comboCollectable, .. _extraCollectables])
        {
            IfAlive(thing)?.Transform.Rotation = Quaternion.FromEuler(eulerRotation);
        }
    }

    private void OnCollected(CollectableEvent collected)
    {
        if (_spawnComboWO && _collectables.Contains(collected.CollectableWorldObject) && ++_currentCollected == _collectables.Count)
        {
            IfAlive(_comboCollectable)?.SetObjectActive(true);
        }
    }
}
