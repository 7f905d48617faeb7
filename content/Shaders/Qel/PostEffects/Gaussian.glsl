// Blurs both ways in one pass: each weight is a ring of three samples, turned against the one before.
uniform float _Distance;
uniform float _GaussWeight[20];
uniform int _SamplingCount;
uniform float _ColorContrast;

#include Picture

#pass Gaussian
#fragment
void main() {
    vec4 sum = texture(_MainTex, uv) * 0.001;
    float total = 0.001;
    for (int i = 0; i < _SamplingCount; i++) {
        float ring = abs(float(i) - float(_SamplingCount - 1) * 0.5);
        // A wider ring stands for more of the picture.
        float weight = _GaussWeight[i] * ring;
        for (int k = 0; k < 3; k++)
            sum += texture(_MainTex, uv + way(float(i) * GOLDEN + float(k) * TAU / 3) * ring * _Distance * designPixel()) * weight;
        total += 3 * weight;
    }
    sum /= total;
    color = vec4((sum.rgb - 0.5) * (1 + _ColorContrast) + 0.5, sum.a);
}
