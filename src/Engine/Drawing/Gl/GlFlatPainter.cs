using System;
using System.Runtime.InteropServices;
using Engine.Numbers;
using Silk.NET.OpenGL;

namespace Engine.Drawing.Gl;

/// <summary>Draws flat triangles: canvases, letters, developers' pages.</summary>
internal sealed unsafe class GlFlatPainter
{
    private readonly GL _gl;
    private readonly GlPrograms _programs;
    private readonly GlProgram _plain;
    private readonly Texture _white;
    private readonly uint _array;
    private readonly uint _vertices;
    private long _vertexSize;
    private long _indexSize;

    public GlFlatPainter(GL gl, GlPrograms programs, Texture white)
    {
        (_gl, _programs, _white) = (gl, programs, white);
        _plain = new GlProgram(gl, "Flat", ShaderText.FlatVertex, ShaderText.FlatFragment);
        (_array, _vertices) = (gl.GenVertexArray(), gl.GenBuffer());
        gl.BindVertexArray(_array);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, _vertices);
        // The array remembers it.
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, gl.GenBuffer());
        var size = (uint)sizeof(FlatVertex);
        gl.VertexAttribPointer(0, 3, VertexAttribPointerType.Float, false, size, null);
        gl.VertexAttribPointer(1, 2, VertexAttribPointerType.Float, false, size, (void*)12);
        gl.VertexAttribPointer(2, 2, VertexAttribPointerType.Float, false, size, (void*)20);
        gl.VertexAttribPointer(3, 4, VertexAttribPointerType.UnsignedByte, true, size, (void*)28);
        for (var i = 0u; i < 4; i++)
        {
            gl.EnableVertexAttribArray(i);
        }
    }

    /// <summary>Draws on the whole of a frame.</summary>
    public void Cover(uint frame, int width, int height, FlatBatch batch, GlProgram? program = null)
    {
        _gl.BindFramebuffer(FramebufferTarget.Framebuffer, frame);
        _gl.Viewport(0, 0, (uint)width, (uint)height);
        _gl.Disable(EnableCap.CullFace);
        _gl.Disable(EnableCap.DepthTest);
        _gl.DepthMask(false);
        if (Alive(batch.Material))
        {
            GlPainter.SetBlend(_gl, (BlendFactor)batch.Material.GetFloat(Material.SourceBlend), (BlendFactor)batch.Material.GetFloat(Material.DestinationBlend));
        }
        else
        {
            GlPainter.SetBlend(_gl, BlendFactor.One, BlendFactor.Zero);
        }
        Draw(batch, Projection.Pixels(1, 1), new Rect(0, 0, width, height), program);
    }

    /// <param name="area">The part of the target that is drawn on, in pixels.</param>
    /// <param name="program">Null for that of the batch's material.</param>
    public void Draw(FlatBatch batch, in Projection projection, Rect area, GlProgram? program = null)
    {
        if (batch.Clip is { } clip)
        {
            _gl.Enable(EnableCap.ScissorTest);
            _gl.Scissor((int)(area.X + clip.X), (int)(area.Y + clip.Y), (uint)MathF.Max(0, clip.Width), (uint)MathF.Max(0, clip.Height));
        }
        else
        {
            _gl.Disable(EnableCap.ScissorTest);
        }
        program ??= Alive(batch.Material) && Alive(batch.Material.Shader) ? _programs.Find(batch.Material, DrawFor.Canvas) ?? _plain : _plain;
        program.Use();
        program.Set("u_projection", projection);
        program.Set("u_time", (float)Clock.UnscaledNow);
        program.SetUnit("u_texture", 1);
        GlTexture.Bind(_gl, 1, IfAlive(batch.Texture) ?? _white);
        if (program != _plain)
        {
            SetValues(program, batch.Material!);
        }
        _gl.BindVertexArray(_array);
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, _vertices);
        _gl.BufferData<FlatVertex>(BufferTargetARB.ArrayBuffer, CollectionsMarshal.AsSpan(batch.Vertices), BufferUsageARB.StreamDraw);
        _gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, CollectionsMarshal.AsSpan(batch.Indices), BufferUsageARB.StreamDraw);
        GlStock.Resize(ref _vertexSize, (long)batch.Vertices.Count * sizeof(FlatVertex));
        GlStock.Resize(ref _indexSize, (long)batch.Indices.Count * sizeof(int));
        GlStock.AddVertices(_vertexSize);
        GlStock.AddIndices(_indexSize);
        _gl.DrawElements(PrimitiveType.Triangles, (uint)batch.Indices.Count, DrawElementsType.UnsignedInt, null);
    }

    private void SetValues(GlProgram program, Material material)
    {
        var unit = 2;
        foreach (var property in material.Shader!.Properties.Values)
        {
            switch (property.Kind)
            {
                case ShaderProperty.Kinds.Texture:
                    GlTexture.Bind(_gl, unit, material.GetTexture(property.Name) ?? _white);
                    program.SetUnit(property.Name, unit++);
                    break;
                case ShaderProperty.Kinds.Float:
                    program.Set(property.Name, material.GetFloat(property.Name));
                    break;
                default:
                    program.Set(property.Name, material.GetVector(property.Name));
                    break;
            }
        }
    }
}
