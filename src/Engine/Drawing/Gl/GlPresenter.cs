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
/// <para>
/// The driver that draws by the processor looks into the lists of all contexts whenever a texture is bound or a picture copied,
/// and crashes if another thread is just changing one. So only who has the lock <c>driver</c> may call it, but for waiting.
/// </para>
/// </summary>
internal sealed class GlPresenter : IDisposable
{
    private readonly IGraphicsContext _context;
    private readonly Lock _driver;
    private readonly Thread _thread;
    private readonly SemaphoreSlim _isAsked = new(0);
    private readonly SemaphoreSlim _isFree = new(1);
    private (uint Picture, int Width, int Height, nint Done, (RenderTexture Drawn, PaintStep[] Steps)? Last) _next;
    private readonly Texture _black = new(1, 1, "black") { Pixels = { [0] = Color.Black } };
    private bool _hasShown;
    private bool _isOver;
    private volatile bool _wantsDriver;

    /// <param name="context">Shared with the one that draws.</param>
    public GlPresenter(IGraphicsContext context, Lock driver)
    {
        (_context, _driver) = (context, driver);
        _thread = new Thread(Run) { Name = "Presenter", IsBackground = true };
        _thread.Start();
    }

    /// <summary>Shows a finished frame soon. The frame must not change until the one after the next begins.</summary>
    /// <param name="main">The context that opens the window, which only the main thread may do.</param>
    /// <param name="last">The steps that are painted on the frame before it is shown.</param>
    public void Show(GL gl, IGraphicsContext main, GlFrame frame, (RenderTexture Drawn, PaintStep[] Steps)? last)
    {
        nint done;
        lock (_driver)
        {
            gl.Disable(EnableCap.ScissorTest);
            frame.Finish();
            done = gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None);
            gl.Flush();
        }
        _isFree.Wait();
        // Until it is asked again, the driver is the caller's alone.
        if (!_hasShown)
        {
            gl.Finish();
            main.Show();
            _hasShown = true;
        }
        _next = (frame.Picture, frame.Width, frame.Height, done, last);
        _isAsked.Release();
    }

    /// <summary>Lends the driver to the presenter, if it waits for it. For who has it for long.</summary>
    public void LetPass()
    {
        if (!_wantsDriver)
        {
            return;
        }
        _driver.Exit();
        var wait = new SpinWait();
        while (_wantsDriver)
        {
            wait.SpinOnce(-1);
        }
        _driver.Enter();
    }

    /// <summary>Waits until all frames have been shown. Who has the driver would wait for ever.</summary>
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
        TakeDriver();
        _context.MakeCurrent();
        var gl = GL.GetApi(_context.GetFunction);
        var frame = gl.GenFramebuffer();
        var late = new GlLatePainter(gl, _black);
        _driver.Exit();
        while (true)
        {
            _isAsked.Wait();
            if (_isOver)
            {
                break;
            }
            var (picture, width, height, done, last) = _next;
            gl.ClientWaitSync(done, SyncObjectMask.Bit, ulong.MaxValue);
            TakeDriver();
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
            _driver.Exit();
            _isFree.Release();
        }
        _context.Leave();
    }

    private void TakeDriver()
    {
        _wantsDriver = true;
        _driver.Enter();
        _wantsDriver = false;
    }
}
