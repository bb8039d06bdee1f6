// Colours a grey picture with one of several ramps that share a texture, dark to light from left to right. The red of the
// vertices picks the ramp: 0 is the lowest row, 1 the highest.
texture _MainTex white
texture _RampTex white
color _Color #ffffff
blend Alpha
cull None

surface:
vec3 fromRamp(vec3 paint, float ramp)
{
    vec2 size = vec2(textureSize(_RampTex, 0));
    vec2 at = (vec2(dot(paint, vec3(0.3, 0.59, 0.11)), ramp) * (size - 1.0) + 0.5) / size;
    return textureLod(_RampTex, at, 0.0).rgb * _Color.rgb;
}

#ifdef USE_CANVAS
vec4 flatColor(vec4 color, vec2 uv, vec2 extra)
{
    vec4 paint = texture(u_texture, uv);
    return vec4(fromRamp(paint.rgb, color.r), paint.a * color.a * _Color.a);
}
#else
void surface(inout Surface s)
{
    vec4 paint = texture(_MainTex, v_uv0.xy * _MainTex_ST.xy + _MainTex_ST.zw);
    s.color = fromRamp(paint.rgb, s.color.r);
    s.alpha *= paint.a * _Color.a;
    s.lit = 0.0;
}
#endif
