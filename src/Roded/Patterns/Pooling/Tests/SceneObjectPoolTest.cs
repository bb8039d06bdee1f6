using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.Patterns.Pooling.Tests;

/// <summary>Shows a pool at work: it fills itself while one watches, and gives and takes on command.</summary>
public sealed class SceneObjectPoolTest : SceneComponent
{
    [Authored]
    private SceneObject _template;

    [Authored]
    private string _poolName = "TestPool";

    [Authored]
    private int _temporalFillCount = 50;

    [Authored]
    private float _temporalFillInterval = 0.5f;

    private readonly List<SceneObject> _instances = [];
    private SceneObjectPool _sceneObjectPool;

    protected override void OnCreated()
    {
        _sceneObjectPool = AddComponent<SceneObjectPool>();
        _sceneObjectPool.ActionOnGet += SetRandomPosition;
        _sceneObjectPool.ActionOnGet += SetRandomScale;
        _sceneObjectPool.ActionOnRelease += Reset;
        _sceneObjectPool.ContainerName = _poolName;
        _sceneObjectPool.Template = _template;
        TemporalFill();
    }

    public void Clear() => _sceneObjectPool.Clear();

    public void FillFive() => _sceneObjectPool.Fill(5);

    public void Get() => _instances.Add(_sceneObjectPool.Get());

    public void GetFive() => _instances.AddRange(_sceneObjectPool.Get(5));

    public void Release() => ReturnLast(1);

    public void ReturnFive() => ReturnLast(_instances.Count);

    public void TemporalFill() => _sceneObjectPool.TemporalFill(_temporalFillCount, _temporalFillInterval);

    private void ReturnLast(int count)
    {
        for (; count > 0 && _instances.Count > 0; count--)
        {
            var last = _instances[^1];
            _instances.RemoveAt(_instances.Count - 1);
            _sceneObjectPool.Release(last);
        }
    }

    private static void SetRandomPosition(SceneObject instance)
        => instance.Transform.LocalPosition = new Vector3(SharedRandom.Value, SharedRandom.Value, SharedRandom.Value) * 1000;

    private static void SetRandomScale(SceneObject instance)
        => instance.Transform.LocalScale = Vector3.One * SharedRandom.Range(0.5f, 2f);

    private static void Reset(SceneObject instance)
    {
        instance.Transform.LocalScale = Vector3.One;
        instance.Transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
    }
}
