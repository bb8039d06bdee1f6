using System;
using Engine.Objects;

namespace Engine.Assets;

public enum AssetStatus
{
    Running,
    Succeeded,
    Failed,
}

/// <summary>
/// Work that ends in a later frame: loading an asset, an instance or a scene. It always ends on the main thread, never
/// inside the call that has started it, and calls handlers that are added later as well. The owner of the handle has to
/// release it.
/// </summary>
public abstract class AssetHandle : IWaitable
{
    /// <summary>False once released.</summary>
    public bool IsValid { get; private protected set; } = true;

    public AssetStatus Status { get; private protected set; }

    public bool IsDone => Status != AssetStatus.Running;

    /// <summary>0 to 1.</summary>
    public float Progress { get; internal set; }

    /// <summary>Why it failed, or null.</summary>
    public string? Error { get; private protected set; }

    public object? ResultObject { get; private protected set; }

    /// <summary>
    /// Releases the asset, which other handles may still use. If it is still loading, it is released when it arrives, and no
    /// handler is called.
    /// </summary>
    public abstract void Release();

    internal abstract void Fail(string error);
}

/// <inheritdoc/>
public sealed class AssetHandle<T> : AssetHandle where T : class
{
    private readonly Action<AssetHandle<T>>? _release;
    private Action<AssetHandle<T>>? _completed;

    internal AssetHandle(Action<AssetHandle<T>>? release = null) => _release = release;

    /// <summary>The result, or null while it runs and after it failed.</summary>
    public T? Result => (T?)ResultObject;

    /// <summary>Told once, in the frame it ends; one added after that is told in the next frame.</summary>
    public event Action<AssetHandle<T>> Completed
    {
        add
        {
            if (IsDone)
            {
                Loading.NextFrame(() => Tell(value));
            }
            else
            {
                _completed += value;
            }
        }
        remove => _completed -= value;
    }

    public override void Release()
    {
        if (IsValid)
        {
            IsValid = false;
            _completed = null;
            ReleaseResult();
        }
    }

    internal void Succeed(T result)
    {
        ResultObject = result;
        Progress = 1;
        End(AssetStatus.Succeeded);
    }

    internal override void Fail(string error)
    {
        Error = error;
        End(AssetStatus.Failed);
    }

    private void End(AssetStatus status)
    {
        Status = status;
        if (!IsValid)
        {
            ReleaseResult();
            return;
        }
        var listeners = _completed;
        _completed = null;
        foreach (var listener in listeners?.GetInvocationList() ?? [])
        {
            Tell((Action<AssetHandle<T>>)listener);
        }
    }

    private void ReleaseResult()
    {
        if (Status == AssetStatus.Succeeded)
        {
            _release?.Invoke(this);
            // A released handle must not keep the asset in memory.
            ResultObject = null;
        }
    }

    private void Tell(Action<AssetHandle<T>> listener)
    {
        if (IsValid)
        {
            Guard.Run(listener, this, static (call, handle) => call(handle));
        }
    }
}
