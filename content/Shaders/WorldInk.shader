// Letters that stand in the world and shine by themselves; Ink.shader explains the texture.
color _Color #ffffff
texture _MainTex white
blend Alpha
cull None

surface:
void surface(inout Surface s)
{
    vec2 uv = v_uv0.xy, pen = v_uv0.zw;
    vec2 size = vec2(textureSize(_MainTex, 0));
    float away = texture(_MainTex, uv / size)[int(pen.y)] * 2.0;
    float edge = max(length(vec4(dFdx(uv), dFdy(uv))) * 0.7071 / 8.0, (fract(pen.y) - 0.05) * 2.0);
    s.color *= _Color.rgb;
    s.alpha *= _Color.a * clamp((pen.x - away) / edge + 0.5, 0.0, 1.0);
    s.lit = 0.0;
}
