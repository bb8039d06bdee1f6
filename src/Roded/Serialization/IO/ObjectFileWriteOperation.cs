using System;
using System.IO;
using System.Threading;
using System.Threading.Tasks;
using Engine;
using Engine.Objects;
using Roded.FrameHooks;

namespace Roded.Serialization.IO;

/// <summary>
/// Writes a new file beside the old one and then replaces that in one step, so that one of the two is always complete. An error is
/// logged, the operation never completes, and the old file stays.
/// </summary>
public sealed class ObjectFileWriteOperation<T> : IObjectFileWriteOperation<T>
{
    private readonly IAsyncSerializer _serializer;

    public ObjectFileWriteOperation(IAsyncSerializer serializer)
    {
        ArgumentNullException.ThrowIfNull(serializer);
        _serializer = serializer;
    }

    public event Action<IObjectFileWriteOperation<T>> Completed;

    public void Execute(string path, T graph, CancellationToken cancellationToken)
    {
        ArgumentNullException.ThrowIfNull(path);
        var beside = $"{path}.{Path.GetRandomFileName()}";
        FileStream stream = null;
        Task writing = null;
        var isStarted = Try(() =>
        {
            if (Path.GetDirectoryName(path) is { Length: > 0 } directory)
            {
                Directory.CreateDirectory(directory);
            }
            stream = File.Create(beside);
            writing = _serializer.WriteObjectAsync(stream, graph, cancellationToken);
        });
        if (isStarted)
        {
            writing.OnMainThread(isWritten => Finish(isWritten && Try(() => Replace(stream, beside, path))));
        }
        else
        {
            Finish(false);
        }

        void Finish(bool isDone)
        {
            if (isDone)
            {
                Guard.Raise(Completed, this);
            }
            else if (stream is not null)
            {
                Try(stream.Dispose);
                Try(() => File.Delete(beside));
            }
        }
    }

    private static void Replace(FileStream stream, string beside, string path)
    {
        if (stream.CanWrite)
        {
            // Without this, the new name could reach the disk before the content.
            stream.Flush(flushToDisk: true);
            stream.Dispose();
        }
        File.Move(beside, path, overwrite: true);
    }

    private static bool Try(Action step)
    {
        try
        {
            step();
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            EngineLog.Exception(exception);
            return false;
        }
    }
}
