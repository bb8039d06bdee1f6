// The dark spot on the ground below what stands there. A square that lies on it; by this one sees that wheels and paws touch it.
color _Color #2b2a3c
float _Softness 0.5
// In metres, towards the eye: below a car the ground may bend, and would cover a part of the spot. On paws it would be seen.
float _Nearer 0
blend Alpha
cull None
// Before all else that is see-through.
queue 2890

vertex:
void modifyWorld(inout vec3 position, inout vec3 normal)
{
    position += normalize(u_eye - position) * _Nearer;
}

surface:
void surface(inout Surface s)
{
    vec2 beyond = max(abs(v_uv0.xy * 2.0 - 1.0) - (1.0 - _Softness), 0.0) / _Softness;
    s.color = _Color.rgb;
    s.alpha = _Color.a * (1.0 - smoothstep(0.0, 1.0, length(beyond)));
    s.lit = 0.0;
}
