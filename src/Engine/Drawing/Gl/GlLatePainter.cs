using Silk.NET.OpenGL;

namespace Engine.Drawing.Gl;

/// <summary>Paints on finished pictures, in a context and on a thread of its own.</summary>
internal sealed class GlLatePainter
{
    private readonly GL _gl;
    private readonly GlPrograms _programs;
    private readonly GlFlatPainter _flat;
    private readonly uint _frame;
    private readonly FlatBatch _sheet = Picture.MakeSheet();

    /// <param name="black">Replaces textures that were destroyed meanwhile, as it adds no light.</param>
    public GlLatePainter(GL gl, Texture black)
    {
        (_gl, _programs, _frame) = (gl, new GlPrograms(gl), gl.GenFramebuffer());
        _flat = new GlFlatPainter(gl, _programs, black);
    }

    public void Paint(uint picture, int width, int height, RenderTexture drawn, PaintStep[] steps)
    {
        SetTarget(drawn);
        _gl.Disable(EnableCap.ScissorTest);
        _gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, picture);
        _gl.BlitFramebuffer(0, 0, width, height, 0, 0, drawn.Width, drawn.Height, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Linear);
        foreach (var step in steps)
        {
            if (_programs.Find(step.Material.Shader!, step.Keywords, DrawFor.Canvas) is not { } program)
            {
                return;
            }
            (_sheet.Texture, _sheet.Material) = (step.Source, step.Material);
            if (step.Target is { } target)
            {
                SetTarget(target);
                _flat.Cover(_frame, target.Width, target.Height, _sheet, program);
            }
            else
            {
                _flat.Cover(picture, width, height, _sheet, program);
            }
        }
    }

    // The frames of textures belong to the game's own context.
    private void SetTarget(RenderTexture texture)
    {
        var name = GlTexture.Of(_gl, texture).Name;
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, _frame);
        _gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, name, 0);
    }
}
