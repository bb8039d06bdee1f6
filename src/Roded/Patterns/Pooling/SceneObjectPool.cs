using System;
using System.Collections.Generic;
using Engine;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;
using Roded.Patterns.Pooling.Generic;

namespace Roded.Patterns.Pooling;

/// <summary>
/// Lends out copies of a template. Copies in use are active at the top of the scene, the others wait below the pool. It can fill itself
/// little by little, one object at a time.
/// </summary>
public class SceneObjectPool : SceneComponent
{
    [Authored]
    private SceneObject _template;

    private SceneObject _container;
    private Pool<SceneObject> _pool;
    private float _temporalFillInterval;
    private int _temporalFillTargetCount;
    private float _temporalFillTimer;
    private IEnumerator<SceneObject> _preparing;

    public event Action<SceneObject> ActionOnCreate
    {
        add => _pool.ActionOnCreate += value;
        remove => _pool.ActionOnCreate -= value;
    }

    public event Action<SceneObject> ActionOnGet
    {
        add => _pool.ActionOnGet += value;
        remove => _pool.ActionOnGet -= value;
    }

    public event Action<SceneObject> ActionOnRelease
    {
        add => _pool.ActionOnRelease += value;
        remove => _pool.ActionOnRelease -= value;
    }

    /// <summary>Without one the pool lends out empty objects.</summary>
    public SceneObject Template
    {
        get => _template;
        set => _template = value;
    }

    public int CountAll => _pool.CountAll;

    public int CountActive => _pool.CountActive;

    public int CountInactive => _pool.CountInactive;

    /// <summary>Of the object that the waiting ones stand under.</summary>
    public string ContainerName
    {
        get => IfAlive(_container)?.Name;
        set
        {
            if (value is not null && Alive(_container))
            {
                _container.Name = value;
            }
        }
    }

    protected override void OnCreated()
    {
        _pool = new Pool<SceneObject>(CreateInstance, OnCreate, OnGet, OnRelease);
        _container = new SceneObject(GetType().Name, Transform, onCanvas: Transform is RectTransform);
    }

    // Copies in use stay.
    protected override void OnDestroyed() => Destroy(_container);

    protected override void OnFrame()
    {
        if (_temporalFillInterval <= 0)
        {
            return;
        }
        _temporalFillTimer += Clock.UnscaledDelta;
        if (_temporalFillTimer >= _temporalFillInterval)
        {
            Create();
            _temporalFillTimer = 0;
            if (CountAll >= _temporalFillTargetCount)
            {
                _temporalFillInterval = 0;
            }
        }
    }

    public void Create() => _pool.Create();

    public void Fill(int count) => _pool.Fill(count);

    /// <summary>
    /// Fills the pool, and calls back to set up each object while it is active. During play this takes several frames; if an object is
    /// needed sooner, the rest is made at once.
    /// </summary>
    public void Prepare(int count, Action<SceneObject> setUp)
    {
        FinishPreparing();
        _preparing = PrepareInSteps(count, setUp).GetEnumerator();
        if (Loading.IsWatched)
        {
            Loading.DoInSteps(() => !Alive(this) || !PrepareNext());
        }
        else
        {
            FinishPreparing();
        }
    }

    /// <summary>Makes one object each interval, in real seconds, until there are that many.</summary>
    public void TemporalFill(int count, float interval)
    {
        _temporalFillInterval = interval;
        _temporalFillTargetCount = Math.Max(_temporalFillTargetCount, count);
    }

    /// <summary>The caller places it.</summary>
    public SceneObject Get()
    {
        FinishPreparing();
        return _pool.Get();
    }

    public SceneObject[] Get(int count)
    {
        FinishPreparing();
        return _pool.Get(count);
    }

    public void Release(SceneObject instance) => _pool.Release(instance);

    public void Release(IEnumerable<SceneObject> instances) => _pool.Release(instances);

    /// <summary>Destroys those that wait.</summary>
    public void Clear()
    {
        while (_pool.CountInactive > 0)
        {
            Destroy(_pool.Get());
        }
        _pool.Clear();
    }

    private IEnumerable<SceneObject> PrepareInSteps(int count, Action<SceneObject> setUp)
    {
        var prepared = new List<SceneObject>();
        while (prepared.Count < count)
        {
            var one = _pool.Get();
            prepared.Add(one);
            setUp(one);
            // The object stays hidden until all are ready.
            one.SetActive(false);
            yield return one;
        }
        foreach (var one in prepared)
        {
            _pool.Release(one);
            yield return one;
        }
    }

    private bool PrepareNext()
    {
        if (_preparing?.MoveNext() != true)
        {
            _preparing = null;
        }
        return _preparing is not null;
    }

    private void FinishPreparing()
    {
        while (PrepareNext())
        {
        }
    }

    private SceneObject CreateInstance()
    {
        if (!Alive(_template))
        {
            return new SceneObject("SceneObject", onCanvas: Transform is RectTransform);
        }
        var instance = Instantiate(_template, Vector3.Zero, Quaternion.Identity);
        instance.Name = instance.Name.Replace("(Clone)", "", StringComparison.Ordinal);
        return instance;
    }

    private void OnCreate(SceneObject instance)
    {
        if (Alive(instance))
        {
            instance.AddComponent<SceneObjectPoolTag>().Pool = this;
            OnRelease(instance);
        }
    }

    private void OnGet(SceneObject instance)
    {
        if (Alive(instance))
        {
            instance.SetActive(true);
            if (Alive(_container))
            {
                instance.Transform.SetParent(null, keepWorldPose: false);
            }
        }
    }

    private void OnRelease(SceneObject instance)
    {
        if (Alive(instance))
        {
            instance.SetActive(false);
            if (Alive(_container))
            {
                instance.Transform.SetParent(_container.Transform, keepWorldPose: false);
            }
        }
    }
}
