export const medicalDisclaimer = {
  title: 'Medical Disclaimer',
  notMedicalDevice: 'Kestrova is NOT a Medical Device',
  notMedicalDeviceDescription:
    'This app does not provide medical diagnosis, treatment, or health advice.',
  recoveryScore: {
    title: 'Recovery Score Disclaimer',
    description: 'The recovery score is a suggestion only, not a medical prescription.',
    points: [
      'Based on general fitness metrics, not clinical assessments',
      'Intended to assist in training planning, not replace professional judgment',
      'Accuracy depends on your input data and devices',
      'Always consult a healthcare professional before starting new training programs',
    ],
  },
  cycleTracking: {
    title: 'Cycle Tracking Disclaimer',
    description: 'The cycle tracking feature is for training adaptation purposes only.',
    warnings: [
      'Do NOT use for fertility prediction or family planning',
      'Do NOT use as a contraceptive method',
      'Cannot detect pregnancy or medical conditions',
      'Individual responses vary significantly',
    ],
    consultDoctor: 'Always consult a healthcare provider about your specific health needs.',
  },
  thirdPartyData: {
    title: 'Third-Party Health Data',
    description: 'Health data imported from Apple Health or Health Connect.',
    notice:
      'We do not verify the accuracy of data from these sources. Accuracy depends on your devices and apps.',
  },
  seekMedicalAdvice: {
    title: 'When to Seek Medical Advice',
    situations: [
      'Before starting any new exercise or training program',
      'If you experience pain, discomfort, or unusual symptoms',
      'If you have any existing medical conditions',
      'If you are pregnant or suspect you may be pregnant',
      'For any medical decisions, diagnoses, or treatments',
    ],
  },
  emergency: {
    title: 'Emergency',
    message:
      'If you experience chest pain, severe shortness of breath, fainting, or any symptoms of a medical emergency, stop using the app immediately and seek emergency medical care.',
  },
  viewFullDisclaimer: 'View Full Medical Disclaimer',
  learnMore: 'Learn More',
  iUnderstand: 'I Understand',
};
