uniform float m_samplingDistance;
uniform float m_power;

#include Picture

const int samples = 12;

#pass Diffusion
#fragment
void main() {
    vec4 seen = texture(_MainTex, uv);
    vec3 soft = vec3(0);
    for (int i = 1; i <= samples; i++) {
        vec3 near = texture(_MainTex, uv + way(float(i) * GOLDEN) * sqrt(float(i)) * 2.2 * m_samplingDistance * designPixel()).rgb;
        soft += near * near;
    }
    color = vec4(mix(seen.rgb, max(seen.rgb, sqrt(soft / float(samples))), clamp(m_power * 0.4, 0.0, 1.0)), seen.a);
}
