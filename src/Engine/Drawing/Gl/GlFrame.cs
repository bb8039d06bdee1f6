using System;
using Silk.NET.OpenGL;

namespace Engine.Drawing.Gl;

/// <summary>Where the window's picture is made, with soft edges, before it is shown. It stays readable.</summary>
internal sealed class GlFrame(GL gl)
{
    private uint _drawn;

    // The same where there are no soft edges to put together. A copy would wait until all is coloured, and the picture has to be copied while it is being made.
    private uint _finished;
    private uint _color;
    private uint _depth;
    private uint _picture;
    private int _width;
    private int _height;
    private int _samples;

    public uint Name => _drawn;

    /// <param name="samples">Of each pixel, for soft edges; 0 for none.</param>
    public void Begin(int width, int height, int samples)
    {
        if (width != _width || height != _height || samples != _samples)
        {
            (_width, _height, _samples) = (width, height, samples);
            Make();
        }
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, _drawn);
    }

    /// <summary>Brings the picture into the window.</summary>
    public void Show()
    {
        Copy(_drawn, _finished, _width, _height);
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
        Copy(_drawn, _finished, _width, _height);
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
        gl.DeleteFramebuffer(_drawn);
        gl.DeleteFramebuffer(_finished == _drawn ? 0 : _finished);
        gl.DeleteRenderbuffer(_color);
        gl.DeleteRenderbuffer(_depth);
        gl.DeleteRenderbuffer(_picture);
        _drawn = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, _drawn);
        _color = Attach(InternalFormat.Rgba8, FramebufferAttachment.ColorAttachment0, _samples);
        _depth = Attach(InternalFormat.Depth24Stencil8, FramebufferAttachment.DepthStencilAttachment, _samples);
        if (_samples == 0)
        {
            (_finished, _picture) = (_drawn, 0);
            return;
        }
        _finished = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, _finished);
        _picture = Attach(InternalFormat.Rgba8, FramebufferAttachment.ColorAttachment0, 0);
    }

    private uint Attach(InternalFormat format, FramebufferAttachment place, int count)
    {
        var buffer = gl.GenRenderbuffer();
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer);
        gl.RenderbufferStorageMultisample(RenderbufferTarget.Renderbuffer, (uint)count, format, (uint)_width, (uint)_height);
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, place, RenderbufferTarget.Renderbuffer, buffer);
        return buffer;
    }
}
