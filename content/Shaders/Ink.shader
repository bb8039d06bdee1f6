// Letters on canvases. Each colour part of the texture holds letters of its own: how far a point is from the pen's line, in
// letter units. "pen" is how far the pen reaches, and the part's number plus how soft the edge is.
texture _MainTex white
blend Alpha
cull None

surface:
vec4 flatColor(vec4 color, vec2 uv, vec2 pen)
{
    vec2 size = vec2(textureSize(_MainTex, 0));
    float away = texture(_MainTex, uv / size)[int(pen.y)] * 2.0;
    // One pixel of soft edge, in letter units: there are eight texels in one.
    float edge = max(length(vec4(dFdx(uv), dFdy(uv))) * 0.7071 / 8.0, (fract(pen.y) - 0.05) * 2.0);
    return vec4(color.rgb, color.a * clamp((pen.x - away) / edge + 0.5, 0.0, 1.0));
}
