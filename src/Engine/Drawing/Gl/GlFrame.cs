using System;
using Silk.NET.OpenGL;

namespace Engine.Drawing.Gl;

/// <summary>Where the window's picture is made, with soft edges, before it is shown. It stays readable.</summary>
internal sealed class GlFrame(GL gl)
{
    // The one before is still being shown while the next is drawn.
    private readonly (uint Frame, uint Color)[] _frames = new (uint, uint)[2];
    private uint _drawn;

    // The same where there are no soft edges to put together. A copy would wait until all is coloured, and the picture has to be copied while it is being made.
    private uint _finished;
    private uint _depth;
    private uint _picture;
    private int _width;
    private int _height;
    private int _samples;

    public uint Name => _drawn;

    /// <summary>The buffer with the picture that was finished last.</summary>
    public uint Picture => _samples == 0 ? _frames[0].Color : _picture;

    public int Width => _width;

    public int Height => _height;

    public bool Fits(int width, int height, int samples) => (width, height, samples) == (_width, _height, _samples);

    /// <param name="samples">The number of samples for each pixel, for smooth edges; 0 for none.</param>
    public void Begin(int width, int height, int samples)
    {
        if (!Fits(width, height, samples))
        {
            (_width, _height, _samples) = (width, height, samples);
            Make();
        }
        else if (samples == 0)
        {
            (_frames[0], _frames[1]) = (_frames[1], _frames[0]);
            _drawn = _finished = _frames[0].Frame;
        }
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, _drawn);
    }

    /// <summary>Puts soft edges together.</summary>
    public void Finish() => Copy(_drawn, _finished, _width, _height);

    /// <summary>Brings the picture into the window.</summary>
    public void Show()
    {
        Finish();
        Copy(_finished, 0, _width, _height);
    }

    /// <summary>Copies the picture that was shown last, without holes.</summary>
    public void CopyTo(uint frame, int width, int height)
    {
        gl.Disable(EnableCap.ScissorTest);
        Copy(_finished, frame, width, height);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        gl.ColorMask(false, false, false, true);
        gl.ClearColor(0, 0, 0, 1);
        gl.Clear(ClearBufferMask.ColorBufferBit);
        gl.ColorMask(true, true, true, true);
    }

    /// <summary>Copies the picture as far as it is drawn, and goes on.</summary>
    public void CopyDrawnTo(uint frame, int width, int height)
    {
        gl.Disable(EnableCap.ScissorTest);
        // Soft edges are put together before anything is stretched.
        Finish();
        Copy(_finished, frame, width, height);
    }

    public Texture Read()
    {
        var texture = new Texture(Math.Max(_width, 1), Math.Max(_height, 1), "Capture");
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, _finished);
        gl.ReadPixels<Numbers.Color32>(0, 0, (uint)_width, (uint)_height, PixelFormat.Rgba, PixelType.UnsignedByte, texture.Pixels);
        for (var i = 0; i < texture.Pixels.Length; i++)
        {
            texture.Pixels[i].A = 255;
        }
        return texture;
    }

    private void Copy(uint from, uint to, int width, int height)
    {
        if (from == to)
        {
            return;
        }
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, from);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, to);
        gl.BlitFramebuffer(0, 0, _width, _height, 0, 0, width, height, ClearBufferMask.ColorBufferBit,
            width == _width && height == _height ? BlitFramebufferFilter.Nearest : BlitFramebufferFilter.Linear);
    }

    private void Make()
    {
        foreach (var (frame, color) in _frames)
        {
            gl.DeleteFramebuffer(frame);
            gl.DeleteRenderbuffer(color);
        }
        gl.DeleteFramebuffer(_picture == 0 ? 0 : _finished);
        gl.DeleteRenderbuffer(_depth);
        gl.DeleteRenderbuffer(_picture);
        (_depth, _picture) = (0, 0);
        for (var i = 0; i < _frames.Length; i++)
        {
            _frames[i] = default;
            if (i == 0 || _samples == 0)
            {
                _frames[i].Frame = gl.GenFramebuffer();
                gl.BindFramebuffer(FramebufferTarget.Framebuffer, _frames[i].Frame);
                _frames[i].Color = Attach(InternalFormat.Rgba8, FramebufferAttachment.ColorAttachment0, _samples);
                _depth = Attach(InternalFormat.Depth24Stencil8, FramebufferAttachment.DepthStencilAttachment, _samples, _depth);
            }
        }
        _drawn = _finished = _frames[0].Frame;
        if (_samples > 0)
        {
            _finished = gl.GenFramebuffer();
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, _finished);
            _picture = Attach(InternalFormat.Rgba8, FramebufferAttachment.ColorAttachment0, 0);
        }
    }

    private uint Attach(InternalFormat format, FramebufferAttachment place, int count, uint known = 0)
    {
        var buffer = known;
        if (buffer == 0)
        {
            buffer = gl.GenRenderbuffer();
            gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer);
            gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, (uint)count, format, (uint)_width, (uint)_height);
        }
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, place, RenderbufferTarget.Renderbuffer, buffer);
        return buffer;
    }
}
