using System;
using Engine.Objects;

namespace Roded.Initialization;

/// <summary>A step of the game's start. It says when it is over, and whether it has succeeded.</summary>
public abstract class ScriptableInitializer : DataAsset
{
    [Authored]
    private bool _haltOnFailure;

    private bool _isInitialized;

    public event Action<ScriptableInitializer> Failed;
    public event Action<ScriptableInitializer> Succeeded;

    /// <summary>The game can't start without it.</summary>
    public bool HaltOnFailure => _haltOnFailure;

    public virtual bool IsInitialized => _isInitialized;

    protected override void OnAssetDisabled() => Reset();

    protected override void OnAssetEnabled() => Reset();

    public abstract void Initialize();

    protected virtual void OnFailure()
    {
        _isInitialized = false;
        Guard.Raise(Failed, this);
    }

    protected virtual void OnSuccess()
    {
        _isInitialized = true;
        Guard.Raise(Succeeded, this);
    }

    private void Reset()
    {
        _isInitialized = false;
        Failed = null;
        Succeeded = null;
    }
}
