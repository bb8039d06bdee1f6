// Clay that glows where it is hot: from its middle outwards, in the colours of a ramp, whose left end is the coolest that can be seen.
like Sculpt
texture _RampTex white
float _Heat 0
// In metres: as far as it reaches.
float _Reach 0.7

surface:
void surface(inout Surface s)
{
    likeSurface(s);
    float hot = saturate(_Heat * 1.7 - length(v_local.xz) / _Reach * 0.9);
    vec3 glows = textureLod(_RampTex, vec2(hot, 0.5), 0.0).rgb;
    float seen = smoothstep(0.0, 0.16, hot);
    s.color = mix(s.color, glows, seen);
    s.glow = max(s.glow, toLight(glows) * seen * 0.45);
}
