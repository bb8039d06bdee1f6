using System;
using System.Collections.Generic;
using System.Diagnostics;
using Silk.NET.OpenGL;

namespace Engine.Drawing.Gl;

/// <summary>All programs that have been needed: one for each combination of shader, keywords and purpose.</summary>
internal sealed class GlPrograms(GL gl)
{
    private readonly Dictionary<(Shader, string, DrawFor), GlProgram?> _all = [];
    private TimeSpan _spent;

    /// <summary>
    /// The time that each frame has for compiling programs. Things whose program isn't ready appear a frame or two later. The
    /// first pictures are always complete.
    /// </summary>
    public TimeSpan Budget { get; set; } = TimeSpan.MaxValue;

    public bool PutsOff { get; set; } = true;

    /// <summary>A thing is missing in this frame, as its program isn't ready.</summary>
    public bool HasPutOff { get; private set; }

    public void BeginFrame() => (_spent, HasPutOff) = (TimeSpan.Zero, false);

    /// <summary>Null for a shader with mistakes, which are told once, and for one that must wait.</summary>
    public GlProgram? Find(Material material, DrawFor use) => Find(material.Shader!, material.AllKeywords, use);

    public GlProgram? Find(Shader shader, string keywords, DrawFor use)
    {
        if (!_all.TryGetValue((shader, keywords, use), out var program))
        {
            if (PutsOff && _spent >= Budget && use != DrawFor.Canvas)
            {
                HasPutOff = true;
                return null;
            }
            var start = Stopwatch.GetTimestamp();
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
            _spent += Stopwatch.GetElapsedTime(start);
        }
        return program;
    }
}
