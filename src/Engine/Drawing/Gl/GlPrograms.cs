using System;
using System.Collections.Generic;
using Silk.NET.OpenGL;

namespace Engine.Drawing.Gl;

/// <summary>All programs that were needed so far: one for each shader, its keywords, and what it is drawn for.</summary>
internal sealed class GlPrograms(GL gl)
{
    private readonly Dictionary<(Shader, string, DrawFor), GlProgram?> _all = [];

    /// <summary>Null for a shader with mistakes, which are told once.</summary>
    public GlProgram? Find(Material material, DrawFor use)
    {
        var shader = material.Shader!;
        var keywords = material.AllKeywords;
        if (!_all.TryGetValue((shader, keywords, use), out var program))
        {
            try
            {
                var words = keywords.Split(' ', StringSplitOptions.RemoveEmptyEntries);
                program = use == DrawFor.Canvas ? GlProgram.MakeFlat(gl, shader, words) : GlProgram.Make(gl, shader, words, use);
            }
            catch (InvalidOperationException exception)
            {
                EngineLog.Error($"Shaders/{exception.Message}");
            }
            _all[(shader, keywords, use)] = program;
        }
        return program;
    }
}
