using System;
using System.IO;
using System.Threading;
using System.Threading.Tasks;
using Engine;
using Engine.Objects;
using Roded.FrameHooks;

namespace Roded.Serialization.IO;

/// <summary>A file that is not there completes without a result; one that can't be read is logged and never completes.</summary>
public sealed class ObjectFileReadOperation<T> : IObjectFileReadOperation<T>
{
    private readonly IAsyncSerializer _serializer;

    public ObjectFileReadOperation(IAsyncSerializer serializer)
    {
        ArgumentNullException.ThrowIfNull(serializer);
        _serializer = serializer;
    }

    public event Action<IObjectFileReadOperation<T>> Completed;

    public T Result { get; private set; }

    public void Execute(string path, CancellationToken cancellationToken)
    {
        ArgumentNullException.ThrowIfNull(path);
        if (!File.Exists(path))
        {
            Guard.Raise(Completed, this);
            return;
        }
        FileStream stream = null;
        Task<T> reading;
        try
        {
            stream = File.OpenRead(path);
            reading = _serializer.ReadObjectAsync<T>(stream, cancellationToken);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            stream?.Dispose();
            EngineLog.Exception(exception);
            return;
        }
        reading.OnMainThread(isRead =>
        {
            stream.Dispose();
            if (isRead)
            {
                Result = reading.Result;
                Guard.Raise(Completed, this);
            }
        });
    }
}
