using System.Collections.Generic;
using Engine.Assets;
using Engine.Numbers;
using Engine.Objects;

namespace ZARQ.PatternGeneration;

/// <summary>Copies of one template, made beforehand, so that none has to be made while somebody drives.</summary>
public class ObjectDataPool<T> where T : ObjectData, new()
{
    private readonly List<T> _availableObjects = [];
    private readonly List<T> _unavailableObjects = [];

    public Transform Parent { get; init; }

    public bool IsActiveOnInstantiate { get; init; }

    public AssetReference AssetReference { get; init; }

    /// <summary>So many are made as soon as the template is there.</summary>
    public int BaseAmount { get; init; }

    /// <summary>Any of those that lie there, or a new one. It is as it was left.</summary>
    public T GetObjectData()
    {
        if (_availableObjects.Count == 0)
        {
            return CreateNewObject();
        }
        var index = SharedRandom.Range(0, _availableObjects.Count);
        var taken = _availableObjects[index];
        _availableObjects.RemoveAt(index);
        _unavailableObjects.Add(taken);
        return taken;
    }

    public void ReturnObjectToPool(T taken)
    {
        if (_unavailableObjects.Remove(taken))
        {
            _availableObjects.Add(taken);
        }
    }

    /// <summary>Forgets objects that were destroyed with their piece of track; on an endless track they would fill the memory.</summary>
    public void ForgetDestroyed()
    {
        for (var i = _unavailableObjects.Count - 1; i >= 0; i--)
        {
            if (!Alive(_unavailableObjects[i].Object))
            {
                _unavailableObjects.RemoveAt(i);
            }
        }
    }

    public void ClearObjects()
    {
        foreach (var one in _availableObjects)
        {
            one.Dispose();
            one.DeleteObject();
        }
        foreach (var one in _unavailableObjects)
        {
            one.Dispose();
            one.DeleteObject();
        }
        _availableObjects.Clear();
        _unavailableObjects.Clear();
    }

    public void ClearHandle()
    {
        if (AssetReference.Handle is { IsValid: true })
        {
            AssetReference.Release();
        }
    }

    public void OnHandleComplete(AssetHandle<SceneObject> handle)
    {
        handle.Completed -= OnHandleComplete;
        for (var i = 0; i < BaseAmount && Alive(handle.Result); i++)
        {
            ReturnObjectToPool(CreateNewObject());
        }
    }

    private T CreateNewObject()
    {
        if (AssetReference.Handle?.ResultObject is not SceneObject template || !Alive(template))
        {
            return null;
        }
        var made = new T { AssetReference = AssetReference };
        var thing = Instantiate(template, Parent);
        thing.SetActive(IsActiveOnInstantiate);
        made.Initialize(thing);
        _unavailableObjects.Add(made);
        return made;
    }
}
