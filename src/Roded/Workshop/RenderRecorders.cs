using Engine.Drawing;

namespace Roded.Workshop;

public sealed class DrawCallsCountRecorder() : RodedProfilerRecorder("Draw Calls Count", ProfilerCategory.Render, static () => GraphicsFacts.DrawCalls);

public sealed class IndexBufferUploadInFrameBytesRecorder() : RodedProfilerRecorder("Index Buffer Upload In Frame Bytes", ProfilerCategory.Render, static () => GraphicsFacts.NewIndices.Bytes);

public sealed class IndexBufferUploadInFrameCountRecorder() : RodedProfilerRecorder("Index Buffer Upload In Frame Count", ProfilerCategory.Render, static () => GraphicsFacts.NewIndices.Count);

public sealed class RenderTexturesBytesRecorder() : RodedProfilerRecorder("Render Textures Bytes", ProfilerCategory.Render, static () => GraphicsFacts.MeasureTextures(onlyDrawn: true).Bytes);

public sealed class RenderTexturesChangesCountRecorder() : RodedProfilerRecorder("Render Textures Changes Count", ProfilerCategory.Render, static () => GraphicsFacts.TargetChanges);

public sealed class RenderTexturesCountRecorder() : RodedProfilerRecorder("Render Textures Count", ProfilerCategory.Render, static () => GraphicsFacts.MeasureTextures(onlyDrawn: true).Count);

public sealed class SetPassCallsCountRecorder() : RodedProfilerRecorder("SetPass Calls Count", ProfilerCategory.Render, static () => GraphicsFacts.ProgramChanges);

public sealed class ShadowCastersCountRecorder() : RodedProfilerRecorder("Shadow Casters Count", ProfilerCategory.Render, static () => GraphicsFacts.ShadowCasters);

public sealed class TotalBatchesCountRecorder() : RodedProfilerRecorder("Total Batches Count", ProfilerCategory.Render, static () => GraphicsFacts.DrawCalls);

public sealed class TrianglesCountRecorder() : RodedProfilerRecorder("Triangles Count", ProfilerCategory.Render, static () => GraphicsFacts.Triangles);

public sealed class UsedBuffersBytesRecorder() : RodedProfilerRecorder("Used Buffers Bytes", ProfilerCategory.Render, static () => GraphicsFacts.Buffers.Bytes);

public sealed class UsedBuffersCountRecorder() : RodedProfilerRecorder("Used Buffers Count", ProfilerCategory.Render, static () => GraphicsFacts.Buffers.Count);

public sealed class UsedTexturesBytesRecorder() : RodedProfilerRecorder("Used Textures Bytes", ProfilerCategory.Render, static () => GraphicsFacts.MeasureTextures().Bytes);

public sealed class UsedTexturesCountRecorder() : RodedProfilerRecorder("Used Textures Count", ProfilerCategory.Render, static () => GraphicsFacts.MeasureTextures().Count);

public sealed class VertexBufferUploadInFrameBytesRecorder() : RodedProfilerRecorder("Vertex Buffer Upload In Frame Bytes", ProfilerCategory.Render, static () => GraphicsFacts.NewVertices.Bytes);

public sealed class VertexBufferUploadInFrameCountRecorder() : RodedProfilerRecorder("Vertex Buffer Upload In Frame Count", ProfilerCategory.Render, static () => GraphicsFacts.NewVertices.Count);

// Every corner of a triangle is worked on.
public sealed class VerticesCountRecorder() : RodedProfilerRecorder("Vertices Count", ProfilerCategory.Render, static () => GraphicsFacts.Triangles * 3);
