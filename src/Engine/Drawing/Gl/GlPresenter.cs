using System;
using System.Threading;
using Engine.Device;
using Engine.Numbers;
using Silk.NET.OpenGL;

namespace Engine.Drawing.Gl;

/// <summary>
/// Brings finished pictures into the window on its own thread. Without a graphics card drawing takes long, and the game
/// works on the next picture meanwhile. Effects that only add light to a finished picture are also done here, as reading
/// the picture would have to wait too.
/// </summary>
internal sealed class GlPresenter : IDisposable
{
    private readonly IGraphicsContext _context;
    private readonly Thread _thread;
    private readonly SemaphoreSlim _isAsked = new(0);
    private readonly SemaphoreSlim _isFree = new(1);
    private (uint Picture, int Width, int Height, nint Done, (RenderTexture Drawn, PaintStep[] Steps)? Last) _next;
    private readonly Texture _black = new(1, 1, "black") { Pixels = { [0] = Color.Black } };
    private bool _hasShown;
    private bool _isOver;

    /// <param name="context">Shared with the one that draws.</param>
    public GlPresenter(IGraphicsContext context)
    {
        _context = context;
        _thread = new Thread(Run) { Name = "Presenter", IsBackground = true };
        _thread.Start();
    }

    /// <summary>Shows a finished frame soon. The frame must not change until the one after the next begins.</summary>
    /// <param name="main">The context that opens the window, which only the main thread may do.</param>
    /// <param name="last">The steps that are painted on the frame before it is shown.</param>
    public void Show(GL gl, IGraphicsContext main, GlFrame frame, (RenderTexture Drawn, PaintStep[] Steps)? last)
    {
        frame.Finish();
        var done = gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None);
        gl.Flush();
        _isFree.Wait();
        if (!_hasShown)
        {
            gl.Finish();
            main.Show();
            _hasShown = true;
        }
        _next = (frame.Picture, frame.Width, frame.Height, done, last);
        _isAsked.Release();
    }

    /// <summary>Waits until all frames have been shown.</summary>
    public void Wait()
    {
        _isFree.Wait();
        _isFree.Release();
    }

    public void Dispose()
    {
        _isFree.Wait();
        _isOver = true;
        _isAsked.Release();
        _thread.Join();
        _isAsked.Dispose();
        _isFree.Dispose();
    }

    private void Run()
    {
        _context.MakeCurrent();
        var gl = GL.GetApi(_context.GetFunction);
        var frame = gl.GenFramebuffer();
        var late = new GlLatePainter(gl, _black);
        while (true)
        {
            _isAsked.Wait();
            if (_isOver)
            {
                break;
            }
            var (picture, width, height, done, last) = _next;
            gl.ClientWaitSync(done, SyncObjectMask.Bit, ulong.MaxValue);
            gl.DeleteSync(done);
            // Attached again each time, as changes of another context become visible only then.
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
            gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, RenderbufferTarget.Renderbuffer, picture);
            if (last is var (drawn, steps))
            {
                late.Paint(frame, width, height, drawn, steps);
                gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, frame);
            }
            gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, 0);
            gl.BlitFramebuffer(0, 0, width, height, 0, 0, width, height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
            _context.Swap();
            _isFree.Release();
        }
        _context.Leave();
    }
}
