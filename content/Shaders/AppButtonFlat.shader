// The icon of another game as AppButton shows it, on a canvas.
texture _MainTex white
texture _MaskTex white
texture _OutlineTex white
float _FlashAmount 0
blend Alpha
cull None

surface:
#ifdef USE_CANVAS
vec4 flatColor(vec4 color, vec2 uv, vec2 extra)
{
    vec4 icon = texture(_MainTex, uv) * color;
    icon.a *= texture(_MaskTex, uv).a;
    icon.rgb = mix(icon.rgb, vec3(1.0), _FlashAmount);
    vec4 frame = texture(_OutlineTex, uv);
    icon.rgb = mix(icon.rgb, frame.rgb, frame.a);
    icon.a = max(icon.a, frame.a);
    return icon;
}
#endif
