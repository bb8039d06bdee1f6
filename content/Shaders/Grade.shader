// Gives a whole picture its mood: colours stronger or paler, warmer or cooler, and darker towards the corners.
texture _MainTex black
color _Tint #ffffff
float _Saturation 1
float _Contrast 1
float _Corners 0

surface:
vec4 flatColor(vec4 color, vec2 uv, vec2 extra)
{
    vec3 seen = texture(_MainTex, uv).rgb;
    seen = mix(vec3(dot(seen, vec3(0.299, 0.587, 0.114))), seen, _Saturation);
    seen = (seen - 0.5) * _Contrast + 0.5;
    vec2 out_ = uv * 2.0 - 1.0;
    return vec4(clamp(seen, 0.0, 1.0) * _Tint.rgb * (1.0 - _Corners * smoothstep(0.5, 2.0, dot(out_, out_))), 1.0);
}
